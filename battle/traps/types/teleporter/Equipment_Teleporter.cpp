#include "battle/traps/types/teleporter/Equipment_Teleporter.h"

#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/equipment/TimerBomb.h"
#include "battle/units/Unit.h"

void Equipment_Teleporter::LoadSecondEntry() {
    Outer().OnTransfer += {this, &Equipment_Teleporter::OnTransfer};
}

/// `arg2` is the chance of the stun, and also the bomb's share of each victim's health.
void Equipment_Teleporter::OnTransfer(Unit& unit) {
    if (EquipmentBlows::Chance(eSheet->arg2)) EquipmentBlows::Stun(unit, 2.0f);
    if (IsUnlockEntry(2) && EquipmentBlows::Chance(eSheet->arg3))
        TimerBomb::Afflict(unit, 0.0f, eSheet->arg2);
}
