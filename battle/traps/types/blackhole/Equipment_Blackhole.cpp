/*
 * Listens to the end of each pull to count the caught units for a shorter cool-down and to leave
 * bombs on the living ones.
 */
#include "battle/traps/types/blackhole/Equipment_Blackhole.h"

#include <utility>

#include "battle/traps/equipment/TimerBomb.h"
#include "battle/units/Unit.h"

void Equipment_Blackhole::LoadSecondEntry() {
    Outer().OnAttractOver += {this, &Equipment_Blackhole::CountCaught};
    Outer().OnBeginCoolDown += {this, &Equipment_Blackhole::TakeHeadStart};
}

void Equipment_Blackhole::CountCaught() {
    caught = static_cast<float>(Outer().AttractUnitList().size());
}

void Equipment_Blackhole::TakeHeadStart() {
    // The count was stored because the trap has emptied its list by now. At 0.05 a unit, 4 units
    // skip a fifth.
    trap->curCoolDown = eSheet->arg2 * trap->trapData.coolDown * std::exchange(caught, 0.0f);
}

void Equipment_Blackhole::LoadThirdEntry() {
    Outer().OnAttractOver += {this, &Equipment_Blackhole::LeaveBombs};
}

void Equipment_Blackhole::LeaveBombs() {
    for (const Ref<Unit>& unit : Outer().AttractUnitList()) {
        if (unit && !unit->IsDie()) TimerBomb::Afflict(*unit, eSheet->arg3 * TrapLevel(), 0.0f);
    }
}
