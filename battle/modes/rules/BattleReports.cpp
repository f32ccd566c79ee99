#include "battle/modes/rules/BattleReports.h"

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/AbandonedBattle.h"
#include "battle/units/Unit.h"
#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/ads/AdsLogDataMgr.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"

namespace {

constexpr int KillChainAchievement = 4228;

/// Counts one more use in the record of that row, which is made when it is missing, and returns the count.
template <class Record>
int CountUse(OrderedMap<int, Record>& records, int row) {
    const Record* before = records.Find(row);
    const int count = before ? before->eq + 1 : 1;
    records[row] = {row, count};
    return count;
}

void Report(std::string_view event, const std::string& text) {
    SocialManager::Instance().LogEvent(event, text);
}

bool IsByTerrain(UnitDeathReason reason) {
    return reason == UnitDeathReason::StuckInWall || reason == UnitDeathReason::CrushedByMovingWall ||
           reason == UnitDeathReason::Boulder;
}

}  // namespace

std::string ReportNameOf(const Levels& level) {
    return "Level" + std::to_string(level.id) + "_Difficultytype" + std::to_string(level.LevelDifficulty) +
           "_ChapterID" + std::to_string(level.Chapter);
}

void CountPlay(int level) {
    ++PlayerData::Instance().data.IAP_LogEventData.levelPlayCount[level];
}

void ReportLoadout() {
    PlayerDataStruct& save = PlayerData::Instance().data;
    const DataManager& tables = DataManager::Instance();
    for (const TrapType trap : save.equipTraps) {
        const int row = tables.GetTrapIdByType(trap);
        Report("Game_Trap", "Trap" + std::to_string(row) + "_EquipCount" +
                                std::to_string(CountUse(save.IAP_LogEventData.trapUseInfo, row)));
    }
    const int hero = tables.GetRoleSheetIdBytype(save.curUsedRole);
    Report("Game_Role", "Role" + std::to_string(hero) + "_EquipCount" +
                            std::to_string(CountUse(save.IAP_LogEventData.roleUseInfo, hero)));
}

void ReportLevelStart() {
    auto& noted = GameManager::Instance().id_trapdatas;
    noted.Clear();
    for (const TrapType trap : PlayerData::Instance().data.equipTraps) {
        const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trap);
        if (row && !noted.Has(row->id))
            noted[row->id] = {std::to_string(row->id), row->trapName, PlayerData::Instance().GetTrapLv(trap),
                              0};
    }
    DTLogEvent::Loglevel_start(
        DataManager::Instance().GetRoleSheetIdBytype(PlayerData::Instance().data.curUsedRole));
}

void ReportTrapUse() {
    GameManager& game = GameManager::Instance();
    for (const TrapType trap : PlayerData::Instance().data.equipTraps) {
        const int row = DataManager::Instance().GetTrapIdByType(trap);
        LevelTrapUseInfoData& use = game.trapUseInfoData[row];
        use.id = row;
        Report("Game_Trap", "Level" + std::to_string(game.mission) + "_Trap" + std::to_string(row) +
                                "_BuildCount" + std::to_string(use.buildCount) + "_UpgradeCount" +
                                std::to_string(use.upgradeCount));
    }
}

void ReportLevelBegin(const Levels& level) {
    Report("Game_Level", ReportNameOf(level) + "_Times_Challenge");
}

void ReportLevelEnd(bool isWin, int stars) {
    const GameManager& game = GameManager::Instance();
    const std::string place = ReportNameOf(*MapController::Instance().missionData);
    const std::string seconds = std::to_string(game.gameTimeStep * AbandonedBattle::StepSeconds);
    Report("Game_Level", place + (isWin ? "_Times_Successful" : "_Times_Failed"));
    Report("Game_Level", place + (isWin ? "_Duration_Success_" : "_Duration_FailedDuration_") + seconds);
    if (isWin && game.Heart() == game.HeartMax) Report("Game_Level", place + "_Times_SuccessfulP");
    if (isWin) AdsLogDataMgr::AddGamePassLevel();
    DTLogEvent::Loglevel_finish(isWin ? DTLogEvent::level_finish::win : DTLogEvent::level_finish::fail,
                                stars);
}

void ReportLevelLeft(std::string_view how) {
    AbandonedBattle::End();  // else the menu would report it as a crash
    const int seconds = GameManager::Instance().gameTimeStep * AbandonedBattle::StepSeconds;
    Report("Game_Level", ReportNameOf(*MapController::Instance().missionData) + "_Duration_" +
                             std::string(how) + "_" + std::to_string(seconds));
    DTLogEvent::Loglevel_finish(DTLogEvent::level_finish::other, 0);
}

// ---- Kills

void ReportBeatenEnemy(const Unit& unit, UnitDeathReason reason) {
    if (unit.IsBoss()) DailyMissionManager::ReportProgress(DailyMissionType::KillBossAtWill, 1);
    DailyMissionManager::ReportProgress(DailyMissionType::KillUnit, 1);
    if (IsByTerrain(reason)) ReportTerrainKill();
}

void ReportTerrainKill() {
    DailyMissionManager::ReportProgress(DailyMissionType::TerrainKill, 1);
}

void ReportKillChain(int length) {
    AchievementSystem::ReportReached(KillChainAchievement, length);
}

void ReportLongKillChain() {
    DailyMissionManager::ReportProgress(DailyMissionType::MultiKillLaunch, 1);
}

void ReportUnitDeath(const Unit& unit) {
    AchievementSystem::ReportDeath(unit);
    ++PlayerData::Instance().data.dayKillCount;
    MonopolyMissionMono::CheckMomopolyMissionAccomplish(MomopolyMissionDefine::Mission5);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_KillMonster);
}
