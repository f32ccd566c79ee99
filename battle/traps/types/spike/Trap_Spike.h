#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

/// Jabs all enemies that stand on it.
class Trap_Spike final : public Trap {
public:
    float GetATK() const override;

    void OnFrame() override;

protected:
    void AttackStateEnter() override;
    void AttackTrigger() override;
    void AttackAnimationComplete() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void Stab(Unit& unit, float value);

    /// What its traits have given it in this life. "Share" is of its own attack.
    struct Learnt {
        float bonusATK = 0.0f;  // added as it is, not as a share
        float loneFactor = 1.0f;
        float everyAdd = 0.0f;  // share won by each `timerCal` of rest
        float everyAddMax = 0.0f;
        float timerCal = 0.0f;            // seconds
        float lostHealthShare = 0.0f;     // share of the health that the target has lost
        float lostHealthMaxShare = 0.0f;  // the most that this brings
        float burnDuration = 0.0f;        // seconds; when 0, the whole burn comes at once
    };

    Learnt learnt;
    float everyResult = 0.0f;  // share won by resting so far
    float curIdletime = 0.0f;  // game time when it last won some
    bool isDoubleAttack = false;
};
REGISTER_COMPONENT(Trap_Spike);
