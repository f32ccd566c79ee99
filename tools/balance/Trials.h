#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/GameTypes.h"

struct Outcome;

/// Experiments on battles, each with the save that the simulated player had when he first won it, or his last
/// one. Ids are those of levels, of dungeons' difficulties and of endless challenges. All print a table.
class Trials {
public:
    Trials(std::map<int, std::string> saves, int battles) : saves(std::move(saves)), battles(battles) {}

    /// How the three players fare.
    void PrintPlayers(const std::vector<int>& ids) const;
    /// The highest `df` at which the sensible player still wins.
    void PrintLimits(const std::vector<int>& ids) const;
    /// Which kinds do most beside two plain ones when all cards are equally good.
    void PrintBestBuys(const std::vector<int>& ids) const;
    /// Which kinds win with no other beside them.
    void PrintLoners(const std::vector<int>& ids) const;

private:
    struct Battle;
    struct Limit {
        float difficulty = 0.0f;
        int fatalWave = 0;
    };

    Outcome Play(const Battle& battle) const;
    Limit FindLimit(Battle battle) const;
    float MeanBeaten(Battle battle) const;
    void PrintRanking(int id, TrapType forWalls, TrapType forFloor) const;

    std::map<int, std::string> saves;
    int battles;  // of each kind, with other seeds
};
