#pragma once

#include <deque>

#include "battle/traps/equipment/BaseEquipment.h"
#include "battle/traps/equipment/LightningLauncher.h"
#include "battle/traps/types/dart/Trap_Dart.h"

/// A trap that throws several times in a row, and whose darts may start lightning.
class Equipment_Dart final : public EquipmentOf<Trap_Dart, EquipmentType::E_Dart> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void OnHit(IHittable& target);
    LightningLauncher& IdleLauncher();

    std::deque<LightningLauncher> lightningLaunchers;  // a deque, because bolts point at them
};
REGISTER_COMPONENT(Equipment_Dart);
