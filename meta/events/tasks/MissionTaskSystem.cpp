#include "meta/events/tasks/MissionTaskSystem.h"

void MissionTaskSystem::CheckMissionProgress() {}
