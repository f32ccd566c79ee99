#pragma once

#include "battle/units/types/casters/SkillCaster.h"

/// Throws its young to places around it. The objects in its child "projectiles" show them in the air.
class Unit_Spliter final : public SkillCaster {
public:
    Unit_Spliter() : SkillCaster(FirstLoad::Empty) {}
    void OnEnable() override;

    float projectileSpeed = 6.0f;  // share of the rest of their way, a second

protected:
    void SkillTrigger() override;

private:
    Routine FirePrjectile(Object& shown, Vec2 goal);

    Object* projectileList = nullptr;

    DERIVED_FIELDS(Unit_Spliter, Unit, projectileSpeed);
};
REGISTER_COMPONENT(Unit_Spliter);
