#pragma once

#include "battle/traps/equipment/BaseEquipment.h"

/// Tar that boils: a bubble bursts in each second, and enemies that die of it burst as well.
class Equipment_Tar final : public EquipmentOf<Trap, EquipmentType::E_Tar> {
public:
    void OnFrame() override;

protected:
    void LoadSecondEntry() override;

private:
    void BeginBubble() const;
    void Burst();

    float ticks = 0.0f;  // seconds for which the bubble has swollen
};
REGISTER_COMPONENT(Equipment_Tar);
