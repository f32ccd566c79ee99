#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/shockwave/Trap_5027_ShockWave.h"

/// A hammer that sends a bomb towards each corner, and whose victims may land stunned.
class Equipment_ShockWave final : public EquipmentOf<Trap_5027_ShockWave, EquipmentType::E_ShockWave> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void FlingBombs();
    void OnShockUnit(Unit& unit);
};
REGISTER_COMPONENT(Equipment_ShockWave);
