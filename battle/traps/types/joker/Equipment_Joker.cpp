/*
 * Ties two effects to the trap's own callbacks: the unit drawn after a prank is swallowed and
 * dies, and units that are hit become possessed.
 */
#include "battle/traps/types/joker/Equipment_Joker.h"

#include "battle/traps/equipment/GhostPossession.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"

void Equipment_Joker::LoadSecondEntry() {
    Outer().RandomUnitEvent += {this, &Equipment_Joker::Swallow};
}

void Equipment_Joker::Swallow(Unit& unit) {
    EffectManager::Instance().PlayEffect(EffectDefine::EF_GHOSTSWALLOW, unit.RealPosition());
    unit.Die(UnitDeathReason::Damage);
}

void Equipment_Joker::LoadThirdEntry() {
    trap->OnHit += {this, &Equipment_Joker::Haunt};
}

void Equipment_Joker::Haunt(IHittable& target) {
    constexpr int Seconds = 7;
    // Targets that are no units, or are already dead, are left alone.
    if (target.AsUnit() && !target.IsDie()) GhostPossession::Afflict(*target.AsUnit(), Seconds, eSheet->arg3);
}
