#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "meta/events/pass/BattlePassSystem.h"
#include "services/store/PaidOrder.h"

class Component;

/// The purchase of the paid track. A payment opens it for the season that runs when the payment arrives.
/// While no season runs, the payment waits.
struct BattlePassOrder {
    /// Sells nothing when the track is already open or the season is over.
    static void Buy(PassType type, BP_IAP_PayClickState state, Component& page, std::function<void()> onPaid);
    static std::string PriceText(PassType type);

    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(BattlePassOrder);
