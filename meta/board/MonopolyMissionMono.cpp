#include "meta/board/MonopolyMissionMono.h"

void MonopolyMissionMono::ResetMissions() {}

void MonopolyMissionMono::CheckMissionStates() {}

bool MonopolyMissionMono::CheckMomopolyMissionAccomplish(MomopolyMissionDefine) {
    return false;
}
