/*
 * Shoots only along a clear line and otherwise walks on to find one. AttackStateEnter tests the
 * line and AttackTrigger sends the shot, while `targetHittablePos` keeps the target's last place,
 * so that a shot can still fly there when the target is gone.
 */
#include "battle/units/types/fighters/Unit_Marksman.h"

#include <utility>

#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/projectiles/UnitShot.h"
#include "battle/units/UnitMove.h"
#include "battle/units/types/Tricks.h"
#include "data/formulas/CalcUtility.h"
#include "engine/base/RecycledFunction.h"

void Unit_Marksman::AttackStateEnter() {
    isPassedThrough = true;
    if (!HasTarget()) return Unit::AttackStateEnter();
    targetHittablePos = Target()->RealPosition();
    if (Tricks::HasLineOfFire(*this, *Target(), 0.0f)) return Unit::AttackStateEnter();
    ChangeState(UnitState::Move);
    // The step may find a barricade to shoot at, which can be hidden as well.
    if (std::exchange(isSeekingView, true)) return;
    // If this step leads into an attack again, the inner call finds the flag set and returns
    // before it steps, so the two can't call each other without end.
    pathFinder->Update_Move(false);
    isSeekingView = false;
}

void Unit_Marksman::AttackStateExit() {
    Unit::AttackStateExit();
    isPassedThrough = HasTarget() && IsTargetInReach();
}

void Unit_Marksman::AttackTrigger() {
    if (HasTarget()) targetHittablePos = Target()->RealPosition();
    if (auto* shot =
            ProjectileManager::Instance().Get<Projectile_Marksman>(ProjectileDefine::PROJECTILE_MARKSMAN)) {
        shot->campType = GetCampType();
        // The hit comes later, when the shooter may have changed or gone, so its attack and id are
        // copied and the unit itself is held by a Ref.
        shot->OnHit = RecycledFunction{
            [shooter = Ref<Unit>(this), atk = unitData.atk, id = uniqueId](IHittable& target) {
                target.BeAttack(CalcUtility::GetDamage(target, atk, AttackType::Physic, id),
                                UnitDeathReason::none, shooter.Get());
            }};
        shot->Shoot(Tricks::Muzzle(*this, targetHittablePos), targetHittablePos);
    }
    Grunt();
    curCoolDown = 0.0f;
}
