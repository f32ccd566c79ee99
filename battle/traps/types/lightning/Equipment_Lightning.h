#pragma once

#include <vector>

#include "battle/traps/equipment/BaseEquipment.h"

/// A coil that powers the traps on the eight tiles around it, and whose strikes explode.
class Equipment_Lightning final : public EquipmentOf<Trap, EquipmentType::E_Lightning> {
protected:
    void LoadSecondEntry() override;
    void LoadThirdEntry() override;

private:
    void PowerIfNeighbour(Trap& other);
    void OnRecycle(Trap& coil);
    void OnHit(IHittable& target);

    std::vector<Ref<Trap>> bonusTrap;
};
REGISTER_COMPONENT(Equipment_Lightning);
