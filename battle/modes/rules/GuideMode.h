#pragma once

#include "battle/modes/rules/GameModeBase.h"

/// The tutorial's levels: the tutorial leads the player, kills pay nothing, and the result is a little gold,
/// won or lost.
class GuideMode final : public GameModeBase {
public:
    BattleSetup ChooseLevel() override;
    bool BeginsWithLoadout() const override { return false; }
    BattleReward MatchResultReward(bool isWin, int levelStarNum) override;
    void ReportResult(const BattleResult&) override;
};
