/*
 * Flies a shot to its target, following it frame by frame, and hits on arrival. If the target dies
 * or vanishes first, the shot ends where it is, with the effect at the target's last known place
 * and no damage.
 */
#include "battle/traps/drone/Projectile_UAV.h"

#include "battle/IHittable.h"
#include "battle/UnitDeathReason.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "data/formulas/CalcUtility.h"
#include "engine/time/FrameTime.h"

void Projectile_UAV::Set(Vec2 originPos, IHittable& newTarget, float value) {
    target = &newTarget;
    atkValue = value;
    destinationPos = newTarget.RealPosition();
    GetObject().SetPosition(originPos);
    GetObject().SetRotation(AngleOf(destinationPos - originPos) - 90.0f);
}

void Projectile_UAV::OnFrame() {
    if (!target || target->IsDie()) return End();
    destinationPos = target->RealPosition();
    const Vec2 from = GetObject().Position(), to = MoveTowards(from, destinationPos, Speed * Time().delta);
    GetObject().SetPosition(to);
    GetObject().SetRotation(AngleOf(destinationPos - from) - 90.0f);
    // The last step lands exactly on the destination, so a plain comparison tells arrival.
    if (to != destinationPos) return;
    target->BeAttack(CalcUtility::GetDamage(*target, atkValue, AttackType::Physic, -1),
                     UnitDeathReason::Damage);
    End();
}

void Projectile_UAV::End() {
    EffectManager::Instance().PlayEffect(EffectDefine::EF_UAV_HIT, destinationPos);
    Recycle();
}
