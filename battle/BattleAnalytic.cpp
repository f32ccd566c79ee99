#include "battle/BattleAnalytic.h"

#include "core/state/GameManager.h"
#include "meta/events/missions/DailyMissionManager.h"

void BattleAnalytic::ReporterGameModeMission() {
    ++LevelPassCount;
    const GameManager& game = GameManager::Instance();
    if (game.gameMode == GameMode::Challenge)
        DailyMissionManager::ReportProgress(DailyMissionType::LevelPassChallenge, 1);
    if (game.IsDungeonMode()) DailyMissionManager::ReportProgress(DailyMissionType::LevelPassDungeon, 1);
}

void BattleAnalytic::ReporterMissionProgress() {
    DailyMissionManager::ReportProgress(DailyMissionType::LevelPass, ++LevelPassCount);
}
