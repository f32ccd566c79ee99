#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

/// A crossbow that shoots a row of bolts straight ahead.
class Trap_Bolt final : public Trap {
public:
    float GetATK() const override { return Trap::GetATK() * (1.0f + curIdleATKBonus); }
    void Hit(Projectile& projectile, IHittable& target) override;

    float closeRangeDamageMultiplier = 0.0f;

    void OnFrame() override;

protected:
    void AttackTrigger() override;
    void ReloadStateEnter() override { ReloadThenIdle(); }
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    float ValueAgainst(const IHittable& target) const;

    int arrowCount = 3;
    int hitCount = 1;  // how many targets each bolt hits
    int projectileSkinId = 0;
    float curIdleATKBonus = 0.0f;
    float idleFlagTime = -1.0f;  // game time when that last grew
    float character1_2_IdleATKBonus = 0.0f;
    float character1_2_IdleMaxATkBonus = 0.0f;
    float character1_2_IdleTimeInterval = 0.0f;
    float character3_1_ExtraDamageMultiplier = 0.0f;  // share of the target's full health
    float character3_1_MaxExtraDamage = 0.0f;         // the most, as a share of its own attack
    const StateSheet* frozen = nullptr;
    const StateSheet* electric = nullptr;
};
REGISTER_COMPONENT(Trap_Bolt);
