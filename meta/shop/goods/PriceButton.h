#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"
#include "meta/shop/goods/Goods.h"

/// The button below something that is sold. It shows the price, or a tick when there is nothing left.
class PriceButton final : public Component {
public:
    void ShowFree();
    void ShowAd(int left, int most);
    void ShowCost(Goods::Cost cost, int amount);
    void ShowProduct(std::string_view productId);
    void ShowIcon(std::string_view icon, std::string text);
    void ShowTaken(bool isTaken);
    /// Replaces what a tap does. If the card around the button is a button too, it does the same.
    void OnTap(std::function<void()> action);

    FIELDS(PriceButton);

private:
    void ShowLook(bool isGift, std::string text);
};
REGISTER_COMPONENT(PriceButton);
