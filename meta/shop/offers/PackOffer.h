#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/GameTypes.h"
#include "data/rewards/ShowRewardData.h"
#include "data/tables/PackSheets.h"
#include "engine/scene/Component.h"
#include "services/store/PaidOrder.h"

/// A pack as a page shows it. Buying it gives exactly these rewards.
struct PackOffer {
    static constexpr int NewbiePack = 14001, MainPushPack = 14002, RolePack = 14011;

    /// Draws the contents of a pack. `trap` is that of a card-assist pack, and `Count` for any other. With
    /// `isDrawOnly` a pack with drawn contents comes without its gold and gems.
    static PackOffer Draw(const PackSheet& row, TrapType trap, bool isDrawOnly = false);

    std::chrono::milliseconds TimeLeft() const;
    /// Whether the pack was bought or its time has run out.
    bool IsOver() const;
    bool IsSoldOut() const;
    bool IsSame(const PackOffer& other) const { return row == other.row && trap == other.trap; }
    /// The name of the main item in analytics.
    std::string Item() const;
    void Buy(BP_IAP_PayClickState source, Component& page, std::function<void()> onPaid) const;

    const PackSheet* row = nullptr;
    TrapType trap = TrapType::Count;
    std::vector<ShowRewardData> rewards;
};

/// The purchase of a pack. `PaidOrder::detail` is the trap.
struct PackOrder {
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(PackOrder);
