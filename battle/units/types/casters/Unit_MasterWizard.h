#pragma once

#include "battle/units/types/casters/SkillCaster.h"

/// Stands still and conjures until a whole troop has come.
class Unit_MasterWizard final : public SkillCaster {
public:
    Unit_MasterWizard() : SkillCaster(FirstLoad::Empty) {}

    int perWaveCount = 1;      // units that come with each round of the spell
    float genInterval = 0.2f;  // seconds between them

protected:
    void SkillReleaseStateEnter() override;
    void HandleEvent(std::string_view event) override;
    void SkillTrigger() override;

private:
    Routine GenUnit();

    int curWaveGenCount = 0;  // units that have come in this spell

    DERIVED_FIELDS(Unit_MasterWizard, Unit, perWaveCount, genInterval);
};
REGISTER_COMPONENT(Unit_MasterWizard);
