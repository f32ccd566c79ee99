#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// Says that the backpack has no room for another item, and offers to merge some.
class EquipmentBackpackFull final : public BaseWindow {
public:
    void OnCreate() override;

private:
    void ForcibleCompound();

    Ref<Button> gotoCompound, close;

    FIELDS(EquipmentBackpackFull, gotoCompound, close);
};
REGISTER_COMPONENT(EquipmentBackpackFull);
