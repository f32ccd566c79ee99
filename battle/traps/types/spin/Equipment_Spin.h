#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/spin/Trap_5019_Spin.h"

/// A whirl that explodes with each kill, and sucks in the enemies around it.
class Equipment_Spin final : public EquipmentOf<Trap_5019_Spin, EquipmentType::E_Spin> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void OnKillUnit(Unit& unit);
    void OnLaunch();
};
REGISTER_COMPONENT(Equipment_Spin);
