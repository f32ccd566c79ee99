#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/GameTypes.h"

struct Outcome;

/// Experiments on battles. Each uses the save that the simulated player had before first winning that battle,
/// or the last save. The ids are those of levels, dungeon difficulties and endless challenges. Each function
/// prints a table.
class Trials {
public:
    Trials(std::map<int, std::string> saves, int battles) : saves(std::move(saves)), battles(battles) {}

    /// Prints how the three simulated players do.
    void PrintPlayers(const std::vector<int>& ids) const;
    /// Prints the highest `df` at which the sensible player still wins.
    void PrintLimits(const std::vector<int>& ids) const;
    /// Prints which kinds of traps add the most to two plain ones, when all cards are equally good.
    void PrintBestBuys(const std::vector<int>& ids) const;
    /// Prints for each kind of trap the first level that it can't win alone.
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
    int battles;  // of each kind, each with another seed
};
