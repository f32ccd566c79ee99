#pragma once

#include "battle/units/Unit.h"

/// Looks for nothing but barricades, and blows itself up at one. Every other death is a blast, too.
class Unit_Dwarf final : public Unit {
public:
    void Init(const UnitSheet& sheet) override;

protected:
    void Scout() override;
    void AttackStateEnter() override;
    void LastDeed() override;

private:
    void CautionEnter();
};
REGISTER_COMPONENT(Unit_Dwarf);
