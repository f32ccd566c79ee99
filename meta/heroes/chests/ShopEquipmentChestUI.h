#pragma once

#include <optional>

#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "meta/heroes/chests/ChestSection.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"

/// The equipment chest in the shop, from the template `EquipmentChestSection`. It takes up no room until
/// equipment is unlocked.
class ShopEquipmentChestUI final : public ChestSection {
private:
    Price PriceOf(int num) const override;
    bool MayDraw() const override;
    std::optional<ChestReveal> Buy(int num, bool withKeys) override;
    void UpdateOpenChestCount() override;

    Ref<Text> openCountlp;
    Ref<RectTransform> equipObj;

    DERIVED_FIELDS(ShopEquipmentChestUI, ChestSection, openCountlp, equipObj);
};
REGISTER_COMPONENT(ShopEquipmentChestUI);
