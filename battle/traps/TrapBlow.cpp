/*
 * Deals the blow and counts a target that is gone afterwards as dead, hence the reference taken
 * first.
 */
#include "battle/traps/TrapBlow.h"

#include "battle/IHittable.h"
#include "data/formulas/CalcUtility.h"

bool TrapBlow::Deal(IHittable& target, UnitDeathReason reason) const {
    const HittableRef life(&target);
    target.BeAttack(CalcUtility::GetDamage(target, value, attackType, damageSource), reason, nullptr,
                    &record);
    return !life || life->IsDie();
}
