#pragma once

#include "battle/units/Unit.h"

/// Attacks with a whirl: it walks on, and for a while hurts all foes around it.
class Unit_Berserker final : public Unit {
public:
    void Init(const UnitSheet& sheet) override;

protected:
    void AttackStateEnter() override;
    void AttackStateHandle() override;
    void AttackStateExit() override;
    void LastDeed() override { ShowWhirl(false); }

private:
    void SkillTrigger();
    void ShowWhirl(bool isShown);

    float flagSkillStartTime = 0.0f;  // game time, like the next
    float damageFlagTime = 0.0f;
};
REGISTER_COMPONENT(Unit_Berserker);
