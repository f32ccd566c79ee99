#include "battle/traps/types/spring/Projectile_5015_Spring.h"

#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/projectiles/Lava.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "engine/base/Random.h"
#include "engine/time/FrameTime.h"

void Projectile_5015_Spring::Init(float force) {
    velocity = dir * (force / CalcUtility::CalculateUnitMass(1.0f, Globality::difficulty, 1.0f));
    Begin(GetObject().Position());
    StartBlowUp();
}

void Projectile_5015_Spring::Recycle() {
    OnHit = nullptr;
    GetObject().SetLocalScale({1.0f, 1.0f});
    Projectile::Recycle();
}

/// Slides on. The way is the same in long frames as in short ones.
void Projectile_5015_Spring::OnFrame() {
    const Vec2 lost = velocity * (1.0f - std::exp(-drag * Time().delta));
    velocity -= lost;
    Sweep(lost / drag);
}

SweptProjectile::After Projectile_5015_Spring::Meet(const Collider& collider) {
    if (!IsWall(collider)) return After::FliesOn;
    velocity = {};
    return After::Stops;
}

Routine Projectile_5015_Spring::StartBlowUp() {
    constexpr float DegreesPerSecond = 1080.0f, RestingSpeedSquared = 0.1f;
    const float seconds = bombTime * GameRandom().Range(0.9f, 1.0f);
    figure->SetRotation(static_cast<float>(GameRandom().Range(0, 360)));
    for (float passed = 0.0f; passed < seconds; co_await NextFrame()) {
        passed += Time().delta;
        const float swelling = 1.0f + blowupCurve.At(passed / seconds);
        figure->SetRotation(figure->Rotation() + swelling * Time().delta * DegreesPerSecond);
        GetObject().SetLocalScale({swelling, swelling});
    }
    GetObject().SetLocalScale({1.0f, 1.0f});
    co_await Until([this] { return velocity.LengthSquared() <= RestingSpeedSquared; });

    if (Lava::FindUnder(GetObject().Position())) {
        FallProess();
        co_return;
    }
    EffectManager::Instance().PlayEffect(EffectDefine::EF_EXPLODE_ROCKET, GetObject().Position());
    OnHit ? OnHit(*this) : Explode();
    Recycle();
}

Routine Projectile_5015_Spring::FallProess() {
    constexpr float Seconds = 0.5f;
    velocity = {};
    for (float passed = 0.0f; passed < Seconds; co_await NextFrame()) {
        passed += Time().delta;
        GetObject().SetLocalScale(Vec2{1.0f, 1.0f} * Clamp01(1.0f - passed / Seconds));
    }
    Lava::Splash(GetObject().Position());
    Recycle();
}

void Projectile_5015_Spring::Explode() const {
    const Vec2 place = GetObject().Position();
    SoundManager::Instance().PlaySound(place, SoundDefine::explosion);
    Trap::HitUnitWithCirle<Unit>(place, charge.radius, ActorDefine::TRAP_ATK_LAYER, [&](Unit& unit) {
        if (!IsFoe(unit, charge.reach)) return;
        const bool isDead = charge.isTrapsOwn
                                ? charge.blow.Deal(unit)
                                : EquipmentBlows::Hurt(unit, charge.blow.value, AttackType::Physic);
        if (isDead) return;
        const Vec2 away = (unit.RootPosition() - place).Normalized();
        unit.Knock(away * charge.push, charge.pushSource, charge.blow.record, false, PushMode::Impulse);
    });
}
