#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "meta/events/pass/BattlePassSystem.h"
#include "services/store/PaidOrder.h"

class Component;

/// The purchase of the paid track. A payment opens the season that runs when it arrives, and waits while none
/// does.
struct BattlePassOrder {
    /// Sells nothing once the track is open or the season is over.
    static void Buy(PassType type, BP_IAP_PayClickState state, Component& page, std::function<void()> onPaid);
    static std::string PriceText(PassType type);

    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(BattlePassOrder);
