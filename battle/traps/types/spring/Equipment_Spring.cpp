#include "battle/traps/types/spring/Equipment_Spring.h"

#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/units/Unit.h"
#include "engine/puppet/Puppet.h"

void Equipment_Spring::LoadSecondEntry() {
    const float factor = 1.0f + eSheet->arg2;
    TrapRange range = trap->Range();
    range.width *= factor;
    range.MaxLength *= factor;
    range.rectangleOffsetY *= factor;
    trap->SetRange(range);
    Object& figure = trap->Figure().GetObject();
    figure.SetLocalScale(figure.LocalScale() * factor);
}

void Equipment_Spring::LoadThirdEntry() {
    Outer().OnCatapultUnit += {this, &Equipment_Spring::OnCatapultUnit};
}

void Equipment_Spring::OnCatapultUnit(Unit& unit) {
    if (unit.CurState() == UnitState::BlowUp) EquipmentBlows::StunOnLanding(unit, eSheet->arg3);
}
