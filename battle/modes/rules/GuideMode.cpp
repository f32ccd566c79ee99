#include "battle/modes/rules/GuideMode.h"

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/MissionMode.h"
#include "data/tables/LevelSheets.h"

BattleSetup GuideMode::ChooseLevel() {
    return SetupOfLevel<GuideLevels>();
}

BattleReward GuideMode::MatchResultReward(bool, int) {
    BattleReward reward;
    reward.resultGold = PayClearanceGold(*MapController::Instance().missionData);
    return reward;
}
