#pragma once

#include "battle/traps/equipment/BaseEquipment.h"

/// Webs that catch flying enemies too, and take a share of each victim's full health.
class Equipment_Spider final : public EquipmentOf<Trap, EquipmentType::E_Spider> {
protected:
    void LoadSecondEntry() override { trap->trapData.usableRangeType = TrapUsableRange::All; }
    void LoadThirdEntry() override { trap->OnHit += {this, &Equipment_Spider::OnHit}; }

private:
    void OnHit(IHittable& target) { target.BeAttack(target.MaxHp() * eSheet->arg3, UnitDeathReason::Damage); }
};
REGISTER_COMPONENT(Equipment_Spider);
