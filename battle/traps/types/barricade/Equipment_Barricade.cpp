#include "battle/traps/types/barricade/Equipment_Barricade.h"

void Equipment_Barricade::LoadThirdEntry() {
    Outer().OnBeAttack += {this, &Equipment_Barricade::Reflect};
}

/// No defence helps against its own blow.
void Equipment_Barricade::Reflect(float damage, IHittable* attacker) {
    if (attacker && !attacker->IsDie() && damage >= 0.0f)
        attacker->BeAttack(eSheet->arg3 * damage, UnitDeathReason::Damage);
}
