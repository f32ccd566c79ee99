#pragma once

#include "battle/units/types/Tricks.h"
#include "battle/units/types/casters/SkillCaster.h"

/// Drums as he walks, and those nearest to him walk faster.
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

    Tricks::Allies skillArray;  // who was near when he began
};
REGISTER_COMPONENT(Unit_Drummer);
