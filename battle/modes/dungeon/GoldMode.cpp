#include "battle/modes/dungeon/GoldMode.h"

#include "battle/map/controller/MapController.h"
#include "battle/units/Unit.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/ModeBuff.h"
#include "data/save/PlayerData.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Numbers.h"

void GoldMode::AddModeBuff(const std::vector<const ModeBuffSheet*>& buffs) {
    ModeBuff::Reset();
    for (const ModeBuffSheet* buff : buffs)
        ModeBuff::AddBuff(*buff);
}

BattleSetup GoldMode::ChooseLevel() {
    return SetupOfLevel<GoldModeLevels>();
}

void GoldMode::KillUnitEarn(Unit& unit, UnitDeathReason) {
    GameManager::Instance().bloodStone += ShowKillReward(unit);
    goldCount += unit.unitData.gold;
    OnThrow(unit.RootPosition());
}

void GoldMode::OnTimeUp() {
    MapController::Instance().OnGameOver(true, 0, false);
}

BattleReward GoldMode::MatchResultReward(bool, int levelStarNum) {
    const auto& level = static_cast<const GoldModeLevels&>(*MapController::Instance().missionData);
    dungeon.RecordStars(level, levelStarNum);
    const float factor =
        AllAbility::GoldModeResultGoldMultiplier() + 1.0f + AllAbility::ResultGoldMultiplier();
    BattleReward reward;
    reward.resultGold = RoundHalfEven(factor * static_cast<float>(goldCount) * level.ex_rewardMultiplier);
    ::Settle({.source = DTLogEvent::gold_get_source::glodMode,
              .rewards = {{ShowRewardType::Gold, -1, reward.resultGold}}});
    return reward;
}
