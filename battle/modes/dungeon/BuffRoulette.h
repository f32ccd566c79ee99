#pragma once

#include <array>
#include <vector>

#include "data/GameMode.h"

struct ModeBuffSheet;

/// Draws the three buffs of a dungeon run, lays them out on a ring among cells that only look like buffs, and
/// lets three markers run until they stand on them.
class BuffRoulette {
public:
    static constexpr int Cells = 20;
    static constexpr int Markers = 3;
    /// How many cells each kind of buff has: four ordinary qualities, three special ones.
    static constexpr std::array<int, 7> buffNums = {7, 4, 2, 1, 3, 2, 1};

    enum class Move { None, Fast, Slow, Stop };

    static int BucketOf(const ModeBuffSheet& buff);
    /// Draws only the buffs: different ones, and no more of a kind than it has cells.
    static std::vector<const ModeBuffSheet*> DrawBuffs(GameMode mode);

    /// Draws buffs and ring anew, and puts the markers at their start.
    void InitData(GameMode mode);
    /// Moves the markers on by one cell at most.
    Move Run(float seconds);
    bool IsSlow() const { return ringStep == LastStep; }
    bool IsOver() const { return ringOverCount < 0; }
    /// Returns the cell of the marker that has stopped last.
    int LastStop() const { return nowPos[static_cast<std::size_t>(ringOverCount + 1)]; }

    std::vector<const ModeBuffSheet*> selectBuffs;
    std::array<int, Cells> buckets = {};
    std::array<int, Markers> nowPos = {};

private:
    static constexpr std::size_t LastStep = 3;

    void FillRing();

    std::vector<int> selectPos;  // cells on which no marker has stopped yet
    std::array<int, LastStep> ringMax = {};
    std::size_t ringStep = 0;
    int ringCount = 0;
    int ringOverCount = Markers - 1;  // the last marker that still moves
    float timer = 0.0f;
};
