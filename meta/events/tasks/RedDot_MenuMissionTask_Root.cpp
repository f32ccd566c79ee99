#include "meta/events/tasks/RedDot_MenuMissionTask_Root.h"

#include "meta/events/tasks/MissionTaskSystem.h"
#include "ui/badges/RedDotSystem.h"

void RedDot_MenuMissionTask_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("MissionTask_Root", "", [] {
        const auto task = MissionTaskSystem::Instance().UpdateCurrentMission();
        return task && task->IsDone();
    })});
}
