#pragma once

#include "battle/TrapEntityIDAndAttackTime.h"
#include "battle/UnitDeathReason.h"
#include "data/GameTypes.h"

class IHittable;

/// A trap's blow as a value, which a projectile can carry beyond the trap's end.
struct TrapBlow {
    /// Hits the target; returns true when it has died.
    bool Deal(IHittable& target, UnitDeathReason reason = UnitDeathReason::Damage) const;

    float value = 0.0f;  // before the target's defence
    AttackType attackType = AttackType::Physic;
    int damageSource = -1;  // as for `CalcUtility::GetDamage`
    TrapEntityIDAndAttackTime record;
};
