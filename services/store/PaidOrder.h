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
template <>
inline constexpr auto EnumNames<BP_IAP_PayClickState> =
    std::to_array<EnumName<BP_IAP_PayClickState>>({{BP_IAP_PayClickState::None, "None"},
                                                   {BP_IAP_PayClickState::Push, "Push"},
                                                   {BP_IAP_PayClickState::Icon, "Icon"},
                                                   {BP_IAP_PayClickState::Shop, "Shop"},
                                                   {BP_IAP_PayClickState::Main, "Main"},
                                                   {BP_IAP_PayClickState::Unlock, "Unlock"}});

/// What was clicked. It is stored before the store is asked, and is all that its grant can rely on: the
/// payment may arrive days later, in another run of the game.
struct PaidOrder {
    std::string productId;
    int row = 0;          // of the feature's table
    int detail = 0;       // what else the grant needs: a trap, a day, a season
    std::string label{};  // the row's `logevent`
    double price = 0.0;   // the row's figure, for the attribution milestones; 0: none
    BP_IAP_PayClickState source = BP_IAP_PayClickState::None;
    bool logsClick = true;    // "BP_IAPClick"
    bool logsPayment = true;  // "BP_IAPPay" and the save's history of payments
    /// What the player was shown, where that is drawn or depends on the moment.
    std::vector<ShowRewardData> rewards{};
    std::string productType{};  // for the report of the revenue, where it is not the label
    std::string kind{};         // the name of the type that grants it; `PurchaseRoad` fills in these two
    int number = 0;

    FIELDS(PaidOrder, productId, row, detail, label, price, source, logsClick, logsPayment, rewards,
           productType, kind, number);
};

/// What is shown of a grant once it is saved; may be empty.
using Delivery = std::function<void()>;
/// The usual one:  return Deliver(Settle({…}));  shows the rewards-received window. Throws for a refused
/// deal.
Delivery Deliver(const Receipt& receipt);

/// How one kind of order is granted. A feature declares its kinds in its own headers:
///     struct GemPackOrder {
///         /// Changes the save and shows nothing. Throws when it can't: the payment then stays open.
///         static Delivery Grant(const PaidOrder& order);
///         /// For a payment whose order is lost, as after a new installation; none for others' products.
///         static std::optional<PaidOrder> FindByProduct(std::string_view productId);
///     };
///     REGISTER_ORDER(GemPackOrder);
/// Stored orders carry the type's name, so it stays.
struct OrderKind {
    std::string_view name;
    Delivery (*Grant)(const PaidOrder&);
    std::optional<PaidOrder> (*FindByProduct)(std::string_view);
};

void AddOrderKind(const OrderKind& kind);
const OrderKind* FindOrderKind(std::string_view name);
/// What the first kind that sells the product takes it for.
std::optional<PaidOrder> FindOrderByProduct(std::string_view productId);

#define REGISTER_ORDER(Type) static_assert(sizeof(Type) > 0)

namespace Register {
template <class Kind>
void ORDER(std::string_view name) {
    AddOrderKind({name, Kind::Grant, Kind::FindByProduct});
}
}  // namespace Register
