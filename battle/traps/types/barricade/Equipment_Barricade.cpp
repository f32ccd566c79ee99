#include "battle/traps/types/barricade/Equipment_Barricade.h"

void Equipment_Barricade::LoadThirdEntry() {
    Outer().OnBeAttack += {this, &Equipment_Barricade::Reflect};
}

/// Hurts the attacker with a share of their own blow, against which no defence helps.
void Equipment_Barricade::Reflect(float damage, IHittable* attacker) {
    if (attacker && !attacker->IsDie() && damage >= 0.0f)
        attacker->BeAttack(eSheet->arg3 * damage, UnitDeathReason::Damage);
}
