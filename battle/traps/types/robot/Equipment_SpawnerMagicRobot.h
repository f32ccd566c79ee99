#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/robot/Trap_SpawnerMagicRobot.h"

/// Robots that win more enemies over, and make champions of them.
class Equipment_SpawnerMagicRobot final
    : public EquipmentOf<Trap_SpawnerMagicRobot, EquipmentType::E_SpawnerMagicRobot> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override { Outer().changeInvincible = true; }
};
REGISTER_COMPONENT(Equipment_SpawnerMagicRobot);
