#pragma once

#include "battle/units/types/casters/SkillCaster.h"

/// Conjures up one more enemy with each spell, the first at once.
class Unit_Wizard final : public SkillCaster {
public:
    Unit_Wizard() : SkillCaster(FirstLoad::Full) {}

protected:
    void SkillTrigger() override;
};
REGISTER_COMPONENT(Unit_Wizard);
