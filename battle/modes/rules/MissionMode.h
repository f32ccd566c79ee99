#pragma once

#include <optional>
#include <string>

#include "battle/modes/rules/GameModeBase.h"

struct Levels;

/// The levels of the campaign.
class MissionMode final : public GameModeBase {
public:
    void KillUnitEarn(Unit& unit, UnitDeathReason reason) override;
    BattleReward MatchResultReward(bool isWin, int levelStarNum) override;

private:
    static void RecordStars(const Levels& level, int levelStarNum, BattleReward& reward);
    static void RecordFirstWin(const Levels& level);
    static void PayPerfectWin(const Levels& level, BattleReward& reward);
    static void PayFirstWin(const Levels& level, BattleReward& reward);
    static void PayRepeatedWin(const Levels& level, BattleReward& reward);
    static void PayEveryWin(const Levels& level, BattleReward& reward);
};

/// The tutorial's levels: kills pay nothing, and the result is a little gold, won or lost.
class GuideMode final : public GameModeBase {
public:
    BattleReward MatchResultReward(bool isWin, int levelStarNum) override;
};

/// Pays gold for a result, with what raises it; returns how much that was.
int PayResultGold(int base);
/// "type, key, value" of a level's row; none when the text is empty.
std::optional<ShowRewardData> ReadReward(const std::string& text);
