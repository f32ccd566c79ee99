#pragma once

#include <optional>

#include "engine/ui/Text.h"
#include "meta/heroes/chests/ChestSection.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"

/// The card chest in the shop, from the template `CardChestSection`.
class ShopTrapChestUI final : public ChestSection {
private:
    Price PriceOf(int num) const override;
    std::optional<ChestReveal> Buy(int num, bool withKeys) override;
    void UpdateOpenChestCount() override;

    Ref<Text> openCountTrap, openCountPurpleTrap, desc;

    DERIVED_FIELDS(ShopTrapChestUI, ChestSection, openCountTrap, openCountPurpleTrap, desc);
};
REGISTER_COMPONENT(ShopTrapChestUI);
