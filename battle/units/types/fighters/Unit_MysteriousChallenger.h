#pragma once

#include "battle/units/Unit.h"

/// Attacks barricades alone. Its stamp breaks them, and hurts everybody else who is near.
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
