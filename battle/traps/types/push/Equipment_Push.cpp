/*
 * Sets the glove's ignore count from its sheet and stuns units outside the player's camp when they
 * are pushed against a wall.
 */
#include "battle/traps/types/push/Equipment_Push.h"

#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/units/Unit.h"
#include "engine/base/Numbers.h"

void Equipment_Push::LoadFirstEntry() {
    BaseEquipment::LoadFirstEntry();
    Outer().SetIgnoreCount(Truncate(eSheet->arg1));
}

void Equipment_Push::LoadSecondEntry() {
    // Adds to the count that the first entry sets outright, so it must load after that.
    Outer().SetIgnoreCount(Outer().IgnoreCount() + Truncate(eSheet->arg2));
}

void Equipment_Push::LoadThirdEntry() {
    Outer().OnPushUnitOnWall += {this, &Equipment_Push::OnPushUnitOnWall};
}

void Equipment_Push::OnPushUnitOnWall(Unit& unit) {
    if (unit.GetCampType() != CampType::Player) EquipmentBlows::Stun(unit, eSheet->arg3);
}
