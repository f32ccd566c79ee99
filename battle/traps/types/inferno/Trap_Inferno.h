#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"

class ParticleSystem;

/// Breathes fire along the lane in front of it. Each breath sets an enemy alight once.
class Trap_Inferno final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;

    CallBack<> OnAttackOver;

    void OnCreate() override;
    void OnFrame() override;

protected:
    void AttackStateEnter() override;
    void AttackStateExit() override;
    void AttackTrigger() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void Burn();
    void SetAlight(Unit& unit);
    void ShowFlame();

    float effectDuration = 0.0f;  // seconds for which an enemy burns
    float effectDurationBonus = 0.0f;
    bool isFire = false;
    RecycledVector<int> uniqueIds;  // ids of those that this breath has met
    ParticleSystem* fireEffect = nullptr;
};
REGISTER_COMPONENT(Trap_Inferno);
