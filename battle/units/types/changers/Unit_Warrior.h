#pragma once

#include "battle/units/Unit.h"

/// The first hit only breaks its shield, however hard it is, and it goes on in anger.
class Unit_Warrior final : public Unit {
public:
    void BeAttack(float damageValue, UnitDeathReason reason, IHittable* source = nullptr,
                  const TrapEntityIDAndAttackTime* trap = nullptr, bool overrideHitParticleRate = false,
                  float overrideRate = 0.0f) override;

protected:
    void SkillReleaseStateEnter() override;

private:
    bool canSkill = true;
};
REGISTER_COMPONENT(Unit_Warrior);
