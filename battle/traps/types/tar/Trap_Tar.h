#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

/// Slows all enemies that walk through it. It needs no time to strike, so it only cools down once, after it
/// was built.
class Trap_Tar final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;

protected:
    void IdleStateEnter() override;
    void AttackStateEnter() override;
    void CoolDownStateEnter() override {}
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void OnTarTrigger(Unit& unit);
    bool HurtsNow();
    void ShowStirring();

    /// What its traits have given it in this life.
    struct Learnt {
        float slowDurationBonus = 0.0f;
        float addtionDamage = 0.0f;                 // share by which enemies in the tar take more damage
        float KillHpValue = 0.0f;                   // enemies with a smaller share of their health left sink
        float everySeconddDamageMultiplier = 0.0f;  // damage a second for each card level
        float bleedValue = 0.0f;                    // share of an enemy's health, over the whole time
        float bleedDuration = 0.0f;
    };

    Learnt learnt;
    float effectValue = 0.0f;  // share of the speed that is lost
    float effectDuration = 0.0f;
    float secondDamageFlagTime = -1.0f;  // game time of the last damage
};
REGISTER_COMPONENT(Trap_Tar);
