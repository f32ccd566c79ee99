#pragma once

#include "battle/units/types/Tricks.h"
#include "battle/units/types/casters/SkillCaster.h"

/// Heals wounded allies around it, and itself.
class Unit_Pastor final : public SkillCaster {
public:
    Unit_Pastor() : SkillCaster(FirstLoad::Empty) {}

protected:
    bool WantsToRelease() override;
    void SkillTrigger() override;

private:
    static bool CanBeHealed(const Ref<Unit>& ally);

    int framesToLook = 0;
    Tricks::Allies skillArray;  // allies that were near when it began
};
REGISTER_COMPONENT(Unit_Pastor);
