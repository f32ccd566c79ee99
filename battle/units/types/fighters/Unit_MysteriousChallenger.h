#pragma once

#include "battle/units/Unit.h"

/// Goes for barricades alone. His stamp ends them, and hurts whoever else is near.
class Unit_MysteriousChallenger final : public Unit {
public:
    void Init(const UnitSheet& sheet) override;

protected:
    void GetAnimation() override;
    void Scout() override;
    void HandleEvent(std::string_view event) override;

private:
    void SkillTrigger();
};
REGISTER_COMPONENT(Unit_MysteriousChallenger);
