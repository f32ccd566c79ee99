#pragma once

#include "battle/map/MapFollower.h"
#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

/// Jumps out and startles every enemy around: they are stunned, and slow for a while afterwards.
class Trap_5026_Joker final : public Trap, public MapFollower {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;

    CallBack<Unit&> RandomUnitEvent;  // called after each prank with one of the survivors, but no boss
    void FollowMap(const ShiftAt& shiftAt) override { detectUnitPosition += shiftAt(detectUnitPosition); }

protected:
    bool SightDetect() override;
    void AttackStateEnter() override;
    void AttackTrigger() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    /// What follows when the stun has worn off.
    struct Aftermath {
        void Befall(const Ref<Unit>& unit) const;

        float slowSpeedEffect = 0.0f;
        float slowSpeedTime = 0.0f;
        float chaosRatio = 0.0f;  // the chance of being bewitched
        float chaosTime = 0.0f;
    };

    void Startle(Unit& unit);
    void LaunchJokerBomb(Vec2 target);

    float dizzinessTime = 0.0f;
    Aftermath aftermath;
    Ref<Unit> detectUnit;
    Vec2 detectUnitPosition;
    int dizzinessCount = 0;

    int cc_2_1_addGoin = 0;  // blood stones for enemies that die soon after
    float cc_2_1_addGoinTime = 0.0f;
    int cc_2_2_kill = 0;             // how many enemies each prank kills
    float cc_3_1_bleedValue = 0.0f;  // share of an enemy's full health, over the whole time
    float cc_3_1_bleedTime = 0.0f;
    float cc_4_2_bombForce = 0.0f;
    float cc_4_2_bombFlyTime = 0.0f;
    float cc_4_2_bombRange = 0.0f;
};
REGISTER_COMPONENT(Trap_5026_Joker);
