#pragma once

#include "battle/units/types/casters/SkillCaster.h"
#include "data/tables/UnitSheets.h"

/// Stops now and then, and lets pairs of diggers and miners come out of the ground.
class Unit_MoleBoss final : public SkillCaster {
public:
    Unit_MoleBoss() : SkillCaster(FirstLoad::Kept) { decidesLast = true; }

    int genUnitCount = 10;  // pairs

protected:
    float SkillInterval() const override {
        return unitSheet->skill == 0 ? 10.0f : SkillCaster::SkillInterval();
    }
    void SkillReleaseStateEnter() override;

private:
    Routine GenMoleRoutine();

    DERIVED_FIELDS(Unit_MoleBoss, Unit, genUnitCount);
};
REGISTER_COMPONENT(Unit_MoleBoss);
