/*
 * Adds the second entry to the troop size and the third to the revives.
 */
#include "battle/traps/types/demon/Equipment_SpawnerDemon.h"

#include "engine/base/Numbers.h"

void Equipment_SpawnerDemon::LoadSecondEntry() {
    Outer().maxCount += Truncate(eSheet->arg2);
}

void Equipment_SpawnerDemon::LoadThirdEntry() {
    Outer().summonsReviveCount += Truncate(eSheet->arg3);
}
