#pragma once

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/types/hex/Trap_5017_Hex.h"

/// A cauldron that boils over with frogs: one every so often, and more with each hex.
class Equipment_Hex final : public EquipmentOf<Trap_5017_Hex, EquipmentType::E_Hex> {
public:
    void OnFrame() override;

protected:
    void LoadThirdEntry() override;

private:
    void OnKillUnit(Vec2 position);
    void MakeFrog(Vec2 position);

    float secondsToFrog = 0.0f;
};
REGISTER_COMPONENT(Equipment_Hex);
