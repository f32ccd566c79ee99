#pragma once

#include <array>
#include <cstdint>

#include "battle/modes/rules/GameModeBase.h"

struct LevelVictoryConditions;

/// The result of a battle. It is already in the save when a page shows it.
struct BattleResult {
    static constexpr int PerfectStars = 3;

    struct Star {
        const LevelVictoryConditions* condition = nullptr;
        bool isMet = false;
    };

    bool isWin = false;
    std::array<Star, PerfectStars> stars;
    int levelStarNum = 0;
    int lastLevel = 0;  // the player's, before the battle
    std::int64_t lastExp = 0;
    int lastPiggyCount = 0;
    std::int64_t tempfightvalueFrom = 0;  // combat power before and after the rewards
    std::int64_t tempfightvalueTo = 0;
    BattleReward reward;

    /// Returns all that was won, with equal rewards merged and the money first.
    std::vector<ShowRewardData> RewardsToShow() const;
};

/// Counts the stars, pays account experience and rewards, and saves. Must be called once for each battle,
/// while its modifiers hold.
BattleResult SettleBattle(bool isWin);

bool IsStarConditionMet(const LevelVictoryConditions& condition);
