#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

/// Throws a bola that ties the enemy it strikes to another one.
class Trap_Bola final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;

    // Called by its bolas
    /// Called for things that can't be tied.
    void Hit(Projectile& projectile, IHittable& target) override;
    void Hit(Unit& first, Unit* second);
    /// Called for each unit that was tied.
    void AddState(Unit& unit) const;
    /// Called in each frame of a hold. `isMulti`: another rope holds the first unit, too.
    void OnPullUnit(Unit& first, Unit& second, bool isMulti);

    int extraLinkUnit = 0;      // further units in a chain
    float bolaDuration = 0.0f;  // seconds
    int projectileSkinId = 0;

protected:
    void AttackTrigger() override;
    void ReloadStateEnter() override { ReloadThenIdle(); }
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    float slowEffectValue = 0.0f;
    float slowDuration = 0.0f;  // seconds beyond the hold
    float cc_2_1_SingleDamageMultiplier = 1.0f;
    float cc_3_1_ArmorPenetrationEffectValue = 0.0f;
    float cc_4_1_ElecticDamageMultiplier = 0.0f;  // share of its attack
    float cc_4_1_DamageInterval = 0.0f;
    float cc_4_1_FlagTime = 0.0f;  // game time of the last shock, of any pair
};
REGISTER_COMPONENT(Trap_Bola);
