#include "battle/traps/types/furnace/Equipment_Furnace.h"

#include "battle/units/Unit.h"

void Equipment_Furnace::LoadSecondEntry() {
    Outer().OnCastUnitPerFrame += {this, &Equipment_Furnace::DrawIn};
}

/// Pulls for one step, with the force of all frames since the tick before.
void Equipment_Furnace::DrawIn(Unit& unit) {
    SwirlPull(unit, eSheet->arg2 * TrapLevel() * Outer().AtkInterTimer() * 60.0f, PushMode::Force);
}

void Equipment_Furnace::LoadThirdEntry() {
    Outer().OnUnitAddState += {this, &Equipment_Furnace::MakeJump};
}

void Equipment_Furnace::MakeJump(Unit& unit) {
    unit.AddFixedState(StateType::BlowUp, 0.0f, 0.0f, "AUTO");
}
