#include "battle/traps/types/spike/Equipment_Spike.h"

#include "engine/base/Random.h"

void Equipment_Spike::LoadSecondEntry() {
    trap->trapData.usableRangeType = TrapUsableRange::All;
}

void Equipment_Spike::LoadThirdEntry() {
    trap->OnHit += {this, &Equipment_Spike::OnHit};
}

/// Unlike in other rows, `arg3` is the chance that nothing happens.
void Equipment_Spike::OnHit(IHittable& target) {
    if (target.AsUnit() && !target.IsDie() && GameRandom().Value() >= eSheet->arg3) Poison(*target.AsUnit());
}
