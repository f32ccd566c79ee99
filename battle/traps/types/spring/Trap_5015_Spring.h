#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

/// Flings all units that stand on it, friend or foe, to where it looks.
class Trap_5015_Spring final : public Trap {
public:
    CallBack<Unit&> OnCatapultUnit;

    void OnFrame() override;

protected:
    void IdleStateHandle() override;
    void AttackStateEnter() override;
    void AttackTrigger() override;
    void ReloadStateEnter() override { ReloadThenIdle(); }
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void WindUp();
    void Catapult(Unit& unit, float force);
    void FlingBombs(float force);
    void GenerateProjectile(Vec2 position, float force);

    float cc_1_2_SpeedDown = 0.0f;
    float cc_1_2_SpeedDownTime = 0.0f;
    int cc_2_2_AddGoin = 0;  // blood stones for enemies that die soon after
    float cc_2_2_AddGoinTime = 0.0f;
    // Shares of its force that it gains by waiting
    float cc_3_2_ForceGainInterval = 0.0f;
    float cc_3_2_ForceGainRatio = 0.0f;
    float cc_3_2_ForceMaxGain = 0.0f;
    float cc_3_2_ForceGainTimer = 0.0f;
    float cc_3_2_CurForceGain = 0.0f;
    float cc_4_1_SpeedDownRatio = 0.0f;
    float cc_4_2_bombRange = 0.0f;
    float cc_4_2_AtkGainLevelRatio = 0.0f;  // a bomb's damage for each card level
};
REGISTER_COMPONENT(Trap_5015_Spring);
