#pragma once

#include "battle/traps/shared/FoldingTrap.h"
#include "battle/traps/shared/GrowingDamage.h"
#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"

/// Rises and whirls for a few seconds, tossing up the enemies that it strikes. Each of them slows it, and a
/// crowd stalls it.
class Trap_5019_Spin final : public FoldingTrap {
public:
    Trap_5019_Spin() : FoldingTrap(Counting::SinceTheAttackBegan) {}

    void Init(const TrapSheet& sheet, Vec2 facing) override;
    void Hit(Projectile& projectile, IHittable& target) override;

    CallBack<Unit&> OnKillUnit;
    CallBack<> OnLaunch;  // sent in each frame of its attack

protected:
    void IdleStateHandle() override;
    void AttackReadyStateEnter() override;
    void AttackReadyStateHandle() override;
    void AttackStateEnter() override;
    void AttackStateHandle() override;
    void AttackStateExit() override;
    void ReloadStateEnter() override { Trap::ReloadStateEnter(); }
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void Pulse();
    void Fire();
    void FireBullet();
    /// Hits the unit; returns true when it has died.
    bool Cut(Unit& unit);
    void PushAway(Unit& unit, float factor) const;
    void ShowWhirl();
    float CutValue() const { return GetATK() * growingDamage.Factor(); }

    float atkTime = 0.0f;          // seconds that it whirls
    float atkRealInterval = 0.3f;  // between two pulses
    float atkSpeed = 1.0f;
    float curRotate = 0.0f;  // degrees
    float knokTimer = 0.0f;
    float atk_timer = 0.0f;
    float atk_Interval_timer = 0.0f;

    float cc_1_2_activeForceMultiple = 1.0f;  // factor of its push while it rises
    GrowingDamage growingDamage;              // grows while it waits, and is spent by an attack
    const StateSheet* bleed = nullptr;

    Ref<Object> whirl;

    DERIVED_FIELDS(Trap_5019_Spin, Trap, whirl);
};
REGISTER_COMPONENT(Trap_5019_Spin);
