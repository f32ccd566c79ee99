/*
 * Both entries go through the same helper, each with its own number from the sheet, so what they
 * give adds up.
 */
#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/chakram/Trap_5013_Chakram.h"

/// More throws before each cool-down.
class Equipment_Chakram final : public EquipmentOf<Trap_5013_Chakram, EquipmentType::E_Chakram> {
protected:
    void LoadSecondEntry() override { AddThrows(eSheet->arg2); }
    void LoadThirdEntry() override { AddThrows(eSheet->arg3); }

private:
    void AddThrows(float count);
};
REGISTER_COMPONENT(Equipment_Chakram);
