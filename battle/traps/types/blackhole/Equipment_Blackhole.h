#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/blackhole/Trap_5016_Blackhole.h"

/// A hole that is ready sooner the more units it has caught, and leaves bombs on them.
class Equipment_Blackhole final : public EquipmentOf<Trap_5016_Blackhole, EquipmentType::E_Blackhole> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void CountCaught();
    void TakeHeadStart();
    void LeaveBombs();

    float caught = 0.0f;  // units that the last pull has caught
};
REGISTER_COMPONENT(Equipment_Blackhole);
