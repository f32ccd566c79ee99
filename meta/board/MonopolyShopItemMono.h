#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

struct MonopolyShop;

/// A pack of the board event's shop, sold a few times a day.
class MonopolyShopItemMono final : public BaseWindow {
public:
    void Init(const MonopolyShop& pack);

    void OnCreate() override;
    void OnEnable() override { RefreshState(); }

private:
    void RefreshState();
    void Buy();

    const MonopolyShop* monopolyShopSheet = nullptr;

    Ref<RewardInfoContainer> rewardItems;
    Ref<Text> remainTimesText, priceText;
    Ref<Button> buyBtn;

    FIELDS(MonopolyShopItemMono, rewardItems, remainTimesText, priceText, buyBtn);
};
REGISTER_COMPONENT(MonopolyShopItemMono);
