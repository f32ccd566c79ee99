#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/CallBack.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/draw/ParticleSystem.h"

/// Blows frost over all enemies in front of it. Each blow catches each of them once.
class Trap_5014_Wind final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;

    bool isSticky = false;               // its cold jumps over to neighbours
    RecycledVector<Ref<Unit>> monsters;  // units that the running blow has caught
    CallBack<> OnAttackOver;

    void OnFrame() override;
    void OnFixedStep() override;

protected:
    void AttackStateEnter() override;
    void AttackTrigger() override;
    void AttackStateExit() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void Catch(Unit& unit);
    void Chill(Unit& unit);
    void FreezeStiff(Unit& unit);
    void OnMonsterDie(Unit& unit);
    float ColdSeconds() const { return frozenTime * (1.0f + FrozenTimeGain); }

    int stateRow = 0;
    float frozenTime = 0.0f;
    float FrozenTimeGain = 0.0f;
    float SpeedDownGainRatio = 0.0f;
    bool isFire = false;
    float cc_2_1_AddForce = 0.0f;
    float cc_2_2_AtkGainRatioByTier = 0.0f;
    float cc_4_2_skillRange = 0.0f;
    float cc_4_2_MaxHpRatio = 0.0f;  // share of each neighbour's full health

    Ref<ParticleSystem> iceEffect;

    DERIVED_FIELDS(Trap_5014_Wind, Trap, iceEffect);
};
REGISTER_COMPONENT(Trap_5014_Wind);
