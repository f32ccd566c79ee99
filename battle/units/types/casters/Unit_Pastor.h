#pragma once

#include "battle/units/types/Tricks.h"
#include "battle/units/types/casters/SkillCaster.h"

/// Heals the wounded around him, himself too.
class Unit_Pastor final : public SkillCaster {
public:
    Unit_Pastor() : SkillCaster(FirstLoad::Empty) {}

protected:
    bool WantsToRelease() override;
    void SkillTrigger() override;

private:
    static bool CanBeHealed(const Ref<Unit>& ally);

    Tricks::Allies skillArray;  // who was near when he began
};
REGISTER_COMPONENT(Unit_Pastor);
