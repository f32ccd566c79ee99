#include "meta/events/missions/DailyMissionManager.h"

#include "data/save/PlayerData.h"

void DailyMissionManager::Init() {}

void DailyMissionManager::LoadMission() {}

void DailyMissionManager::DynamicUpdateMission() {
    PlayerData::Instance().ClearDailyMission();
}

void DailyMissionManager::ReportProgress(DailyMissionType, int) {}
