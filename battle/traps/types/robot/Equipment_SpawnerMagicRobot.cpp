/*
 * Replaces the spawner's odds with the whole percent from its sheet.
 */
#include "battle/traps/types/robot/Equipment_SpawnerMagicRobot.h"

#include "engine/base/Numbers.h"

void Equipment_SpawnerMagicRobot::LoadSecondEntry() {
    Outer().changeCampOdds = Truncate(eSheet->arg2);
}
