#include "battle/modes/rules/GuideMode.h"

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/MissionMode.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"

/// Takes the map and waves of the first row: the later rows are maps that the first one turns into.
BattleSetup GuideMode::ChooseLevel() {
    const Levels* chosen = SetupOfLevel<GuideLevels>().level;
    const Levels& first = DataManager::Instance().GetRowDataList<GuideLevels>().front();
    return {chosen,   first.Chapter, first.rageLimit, first.MapFile, first.MonsterFile, first.InitialCoins,
            first.df, false};
}

void GuideMode::ReportResult(const BattleResult&) {
    GameManager::Instance().GuideOver();  // wherever the lesson stands: it must not lie over the result
}

BattleReward GuideMode::MatchResultReward(bool, int) {
    BattleReward reward;
    reward.resultGold = PayClearanceGold(*MapController::Instance().missionData);
    return reward;
}
