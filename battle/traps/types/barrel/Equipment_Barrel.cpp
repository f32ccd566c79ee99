#include "battle/traps/types/barrel/Equipment_Barrel.h"

#include "battle/traps/equipment/DrunkUnit.h"
#include "battle/units/Unit.h"

void Equipment_Barrel::LoadSecondEntry() {
    Outer().OnHitUnit += {this, &Equipment_Barrel::OnHitUnit};
}

void Equipment_Barrel::OnHitUnit(Unit& unit) {
    DrunkUnit::Afflict(unit, eSheet->arg2);
    if (IsUnlockEntry(2)) unit.AddFixedState(StateType::BeBewitched, 0.0f, eSheet->arg3, "AUTO");
}
