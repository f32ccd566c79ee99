#pragma once

#include "ui/pages/BaseWindow.h"

class MonopolyShopItemOnce;

/// The tab of the board event's shop: the free item, and a row for each pack.
class MonopolyShopMono final : public BaseWindow {
public:
    void OnShow() override;

private:
    Ref<Object> ShopContentObj;
    Ref<MonopolyShopItemOnce> videoItem;

    FIELDS(MonopolyShopMono, ShopContentObj, videoItem);
};
REGISTER_COMPONENT(MonopolyShopMono);
