#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

/// Strikes the ground: units fly away from it, the harder the farther out they stand, and obstacles crumble.
class Trap_5027_ShockWave final : public Trap {
public:
    CallBack<> OnLaunch;  // called before anything is hit
    CallBack<Unit&> OnShockUnit;

protected:
    bool SightDetect() override;
    void AttackStateEnter() override { PlayAttack(); }
    void AttackTrigger() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void Shock(Unit& unit, bool isStunning);
    void Crumble(IHittable& obstacle);
    void AddGold(int bonus, Vec2 position) const;

    int breakCount = 0;
    float cc_1_2_slowValue = 0.0f;
    float cc_1_2_slowTime = 0.0f;
    float cc_2_1_dmageRatio = 0.0f;
    int cc_2_2_addGold = 0;
    int cc_3_2_silenceTime = 0;
    int cc_4_2_checkNum = 0;  // with more enemies than this, none is stunned
    float cc_4_2_dizzinessTime = 0.0f;
};
REGISTER_COMPONENT(Trap_5027_ShockWave);
