#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "engine/base/Describe.h"
#include "engine/base/EnumNames.h"

struct Receipt;

/// How the player came to a paid button.
enum class BP_IAP_PayClickState { None, Push, Icon, Shop, Main, Unlock };
ENUM_NAMES(BP_IAP_PayClickState, None, Push, Icon, Shop, Main, Unlock);

/// What the player has clicked. It is stored before the store is asked, and the grant can rely on nothing
/// else: the payment may arrive days later, in another run of the game.
struct PaidOrder {
    std::string productId;
    int row = 0;          // row in the feature's table
    int detail = 0;       // what else the grant needs: a trap, a day, a season
    std::string label{};  // the row's `logevent`
    double price = 0.0;   // the row's price, for the attribution milestones; 0: not reported
    BP_IAP_PayClickState source = BP_IAP_PayClickState::None;
    bool logsClick = true;    // sends "BP_IAPClick"
    bool logsPayment = true;  // sends "BP_IAPPay" and notes the payment in the save
    /// The rewards that the player was shown, when they are drawn or depend on the moment.
    std::vector<ShowRewardData> rewards{};
    std::string productType{};  // for the report of the revenue; when empty, `label` is used
    std::string kind{};         // name of the type that grants it, set by `PurchaseRoad`
    int number = 0;

    FIELDS(PaidOrder, productId, row, detail, label, price, source, logsClick, logsPayment, rewards,
           productType, kind, number);
};

/// Shows what was granted, after it has been saved; may be empty.
using Delivery = std::function<void()>;
/// Makes the usual delivery, the window of received rewards:  return Deliver(Settle({…}));  Throws when the
/// deal was refused.
Delivery Deliver(const Receipt& receipt);

/// How one kind of order is granted. A feature declares its kinds in its own headers:
///     struct GemPackOrder {
///         /// Changes the save and shows nothing. Throws when it can't: the payment then stays open.
///         static Delivery Grant(const PaidOrder& order);
///         /// Makes an order for a payment whose order is lost, as after a new installation; nullopt when
///         /// the product belongs to another kind.
///         static std::optional<PaidOrder> FindByProduct(std::string_view productId);
///     };
///     REGISTER_ORDER(GemPackOrder);
/// Stored orders contain the name of the type, so it must never change.
struct OrderKind {
    std::string_view name;
    Delivery (*Grant)(const PaidOrder&);
    std::optional<PaidOrder> (*FindByProduct)(std::string_view);
};

void AddOrderKind(const OrderKind& kind);
const OrderKind* FindOrderKind(std::string_view name);
/// Asks each kind for an order that fits the product, and gives the first one.
std::optional<PaidOrder> FindOrderByProduct(std::string_view productId);

#define REGISTER_ORDER(Type) static_assert(sizeof(Type) > 0)

namespace Register {
template <class Kind>
void ORDER(std::string_view name) {
    AddOrderKind({name, Kind::Grant, Kind::FindByProduct});
}
}  // namespace Register
