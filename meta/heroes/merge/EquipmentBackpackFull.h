#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// Says that no further item fits in, and offers to merge.
class EquipmentBackpackFull final : public BaseWindow {
public:
    void OnCreate() override;

private:
    void ForcibleCompound();

    Ref<Button> gotoCompound, close;

    FIELDS(EquipmentBackpackFull, gotoCompound, close);
};
REGISTER_COMPONENT(EquipmentBackpackFull);
