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
    void PrintPlayers(const std::vector<int>& ids);
    /// Prints how often beginners win, and players who know one trick.
    void PrintTricks(const std::vector<int>& ids);
    /// Prints which of several different sets of traps win each level.
    void PrintWays(const std::vector<int>& ids);
    /// Prints which two kinds of traps win more than three quarters of the battles without any traits. Tries
    /// one of so many equal parts of the pairs; the first part is 1.
    void PrintPairs(const std::vector<int>& ids, int part, int parts);
    /// Prints the highest `df` at which the sensible player still wins.
    void PrintLimits(const std::vector<int>& ids);
    /// Prints the same of a beginner.
    void PrintBeginnersLimits(const std::vector<int>& ids);
    /// Prints which kinds of traps add the most to two plain ones, when all cards are equally good.
    void PrintBestBuys(const std::vector<int>& ids);
    /// Prints for each kind of trap what its traits are worth, when each trap learns them for nothing.
    void PrintTraits(const std::vector<int>& ids);
    /// Prints for each kind of trap the first level that it can't win alone.
    void PrintLoners(const std::vector<int>& ids);

    /// Returns false once a level's battle has taken far too long, as when enemies have lost their way.
    bool HasEveryBattleEnded() const { return hasEveryBattleEnded; }

private:
    struct Battle;
    struct Trick;
    struct Limit {
        float difficulty = 0.0f;
        int fatalWave = 0;
    };

    static const std::vector<Trick>& Tricks();
    static const std::vector<Trick>& Ways();

    Outcome Play(const Battle& battle);
    int CountWins(Battle battle);
    std::size_t CountWinsOfPair(const std::vector<TrapType>& pair, const std::vector<int>& ids,
                                std::map<int, int>& battlesLost);
    void PrintWins(const std::vector<int>& ids, const std::vector<Trick>& tricks);
    Limit FindLimit(Battle battle);
    void PrintLimitsOf(Battle battle, const std::vector<int>& ids);
    float MeanBeaten(Battle battle);
    void PrintTraitsOf(TrapType kind, int id);
    void PrintRanking(int id, TrapType forWalls, TrapType forFloor);

    std::map<int, std::string> saves;
    int battles;  // of each kind, each with another seed
    bool hasEveryBattleEnded = true;
};
