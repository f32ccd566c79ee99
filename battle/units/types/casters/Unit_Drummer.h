#pragma once

#include "battle/units/types/Tricks.h"
#include "battle/units/types/casters/SkillCaster.h"

/// Drums while it walks, and the nearest allies walk faster.
class Unit_Drummer final : public SkillCaster {
public:
    Unit_Drummer() : SkillCaster(FirstLoad::FullWhenNew) {}

protected:
    bool WantsToRelease() override;
    void SkillReleaseStateEnter() override;
    void SkillReleaseStateHandle() override;
    void SkillTrigger() override;

private:
    static constexpr std::size_t MAX_BUFFHOLDER_COUNT = 5;
    static constexpr int BuffRow = 7012;

    Tricks::Allies skillArray;  // allies that were near when it began
};
REGISTER_COMPONENT(Unit_Drummer);
