/*
 * Raises the trap's close-range multiplier with one entry, and with the other poisons living units
 * that are hit.
 */
#include "battle/traps/types/bolt/Equipment_Bolt.h"

#include "battle/IHittable.h"

void Equipment_Bolt::LoadSecondEntry() {
    Outer().closeRangeDamageMultiplier += eSheet->arg2;
}

void Equipment_Bolt::LoadThirdEntry() {
    trap->OnHit += {this, &Equipment_Bolt::OnHit};
}

void Equipment_Bolt::OnHit(IHittable& target) {
    if (target.AsUnit() && !target.IsDie()) Poison(*target.AsUnit());
}
