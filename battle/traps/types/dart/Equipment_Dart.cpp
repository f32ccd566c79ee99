/*
 * Gives the trap more throws and lets a hit on a living enemy start lightning by chance. OnHit
 * launches it from an idle launcher, whose callback deals the trap's attack at that moment.
 */
#include "battle/traps/types/dart/Equipment_Dart.h"

#include <algorithm>

#include "battle/traps/equipment/EquipmentBlows.h"
#include "engine/base/Numbers.h"

void Equipment_Dart::LoadSecondEntry() {
    Outer().SetIgnoreCount(Outer().IgnoreCount() + Truncate(eSheet->arg2));
}

void Equipment_Dart::LoadThirdEntry() {
    trap->OnHit += {this, &Equipment_Dart::OnHit};
}

void Equipment_Dart::OnHit(IHittable& target) {
    constexpr int Strikes = 3;
    Unit* const unit = target.AsUnit();
    if (unit && !unit->IsDie() && trap->IsEnemy(*unit) && EquipmentBlows::Chance(eSheet->arg3))
        IdleLauncher().Launch(unit->RealPosition(), *unit, Strikes, false);
}

LightningLauncher& Equipment_Dart::IdleLauncher() {
    // Reuses a launcher that has finished and adds one only if all are busy, so lightning under
    // way is left alone.
    const auto idle = std::ranges::find_if(lightningLaunchers, &LightningLauncher::IsIdle);
    if (idle != lightningLaunchers.end()) return *idle;
    return lightningLaunchers.emplace_back(*this, [this](Unit& unit, bool) {
        EquipmentBlows::Hurt(unit, trap->GetATK(), AttackType::Lightning, UnitDeathReason::Electric);
    });
}
