#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"
#include "meta/shop/goods/Goods.h"

/// The button below something that is sold: what it costs, or a tick when it is gone.
class PriceButton final : public Component {
public:
    void ShowFree();
    void ShowAd(int left, int most);
    void ShowCost(Goods::Cost cost, int amount);
    void ShowProduct(std::string_view productId);
    void ShowIcon(std::string_view icon, std::string text);
    void ShowTaken(bool isTaken);
    /// In the place of what it did before. The card around it does the same, if that is a button.
    void OnTap(std::function<void()> action);

    template <class Visitor>
    friend void Describe(Visitor&, PriceButton&) {}

private:
    void ShowLook(bool isGift, std::string text);
};
REGISTER_COMPONENT(PriceButton);
