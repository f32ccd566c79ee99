#include "battle/traps/types/rocket/Projectile_5018_Rocket.h"

#include "battle/IHittable.h"
#include "battle/traps/Trap.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/projectiles/SweptProjectile.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/rocket/Trap_5018_Rocket.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "data/rewards/Deal.h"
#include "engine/physics/Collider.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float FlyTime = 5.0f;
constexpr float TailTime = 0.03f;
constexpr float MaxMoveSpeed = 20.0f;
constexpr float TurnDegrees = 3.0f * RadiansToDegrees;  // a second
constexpr float SearchRadius = 5.0f;

}  // namespace

void Projectile_5018_Rocket::Init(Vec2 from, const Orders& newOrders) {
    orders = newOrders;
    MoveSpeed = Speed;
    flyTimer = tailTimer = 0.0f;
    figure->SetRotation(AngleOf(orders.dir) - 90.0f);
    Begin(from);
}

void Projectile_5018_Rocket::OnFrame() {
    const float seconds = Time().delta;
    flyTimer += seconds;
    if (flyTimer >= FlyTime) return Recycle();
    tailTimer += seconds;
    if (tailTimer >= TailTime) {
        tailTimer = 0.0f;
        EffectManager::Instance().PlayEffect(EffectDefine::EF_EXPLODE_ROCKET_SMOG,
                                             figure->Position() - orders.dir * 0.4f);
    }
    if (orders.ignitionTime > 0.0f) {
        orders.ignitionTime -= seconds;
        MoveSpeed -= seconds;
    } else {
        if (MoveSpeed < MaxMoveSpeed) MoveSpeed += 10.0f * seconds;
        Steer();
    }
    Sweep(orders.dir * (MoveSpeed * seconds));
}

void Projectile_5018_Rocket::Steer() {
    const Vec2 place = GetObject().Position();
    if (!orders.targetMonster || orders.targetMonster->IsDie()) {
        orders.targetMonster = Trap::GetEntityWithCircle<IHittable>(
            place, SearchRadius, ActorDefine::TRAP_ATK_LAYER, [this](IHittable& each) {
                return IsFoe(each, each.AsUnit() ? orders.reach : TrapUsableRange::All);
            });
        if (orders.targetMonster) flyTimer = 0.0f;
        return;
    }
    const float step = TurnDegrees * orders.turnRatio * Time().delta;
    const bool isToTheLeft = Cross(orders.dir, orders.targetMonster->RealPosition() - place) >= 0.0f;
    orders.dir = Rotated(orders.dir, isToTheLeft ? step : -step).Normalized();
    figure->SetRotation(AngleOf(orders.dir) - 90.0f);
}

SweptProjectile::After Projectile_5018_Rocket::Meet(const Collider& collider) {
    IHittable* const target = FindHittable(collider);
    if (!IsWall(collider) && !(target && IsFoe(*target))) return After::FliesOn;
    Explode();
    Recycle();
    return After::Stops;
}

void Projectile_5018_Rocket::Explode() {
    const Vec2 center = GetObject().Position();
    EquipmentBlows::ExplosionCue(center, orders.sizeRatio < 0.9f ? EffectDefine::EF_EXPLODE_ROCKET_SMALL
                                                                 : EffectDefine::EF_EXPLODE_ROCKET);
    if (auto* trap = static_cast<Trap_5018_Rocket*>(SourceTrap()))
        return trap->Blast(center, orders.sizeRatio);
    Trap::HitUnitWithCirle<IHittable>(center, orders.sizeRatio * orders.bombRange,
                                      ActorDefine::TRAP_ATK_LAYER, [this](IHittable& target) {
                                          if (IsFoe(target, orders.reach)) blow.Deal(target);
                                      });
}
