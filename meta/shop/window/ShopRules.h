#pragma once

#include <chrono>
#include <optional>
#include <string_view>

#include "data/GameTypes.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "data/save/ShopRecords.h"
#include "data/tables/ShopSheets.h"
#include "meta/shop/goods/Goods.h"
#include "services/store/PaidOrder.h"

namespace ShopConstant {
constexpr int DAILYOFFERS_REFRESH_COUT = 5, DAILYOFFERS_FREEBUY_COUNT = 3, GEM_FREE_COUNT = 4,
              GOLD_FREE_COUNT = 2;
constexpr int WOODCHEST_FREE_COUNT = 1, GOLDENCHEST_FREE_COUNT = 1;
}  // namespace ShopConstant

/// What the shop's tab sells. Every purchase looks at the save again, since a new day may have begun since
/// the tap.
namespace ShopRules {

constexpr int FreeGemRow = 11616, FirstGemPackRow = 11501, GemPackCount = 6;
constexpr int FreeGoldRow = 11521, GoldRowCount = 4;
constexpr int WoodenCrateRow = 11542, GoldenCrateRow = 11543, FreeOfferRow = 11561;

/// Renews the day's offers and brings back free crates. Returns whether anything has changed.
bool Renew();
std::chrono::milliseconds TimeToRenewal();

Goods::Cost CostOf(const ShopSheet& row);
int PriceOf(const ShopSheet& row);

bool IsOfferTaken(int rowId);
/// Refused when the offer has been replaced since `shown` was on the page.
Receipt TakeOffer(int rowId, const ShowRewardData& shown);
bool RefreshOffers();

/// `uses` is the counter in the save that pays for the gems.
Receipt TakeFreeGems(int ShopData::*uses);
/// `uses` is the counter in the save that pays for the gold. When it is null, gems do.
Receipt TakeGold(const ShopSheet& row, int ShopData::*uses = nullptr);

ChestKeyType KeyOf(int crateRow);
int& FreeCountOf(int crateRow);
std::chrono::milliseconds TimeToFreeCrate(int crateRow);
Receipt OpenCrate(int crateRow, bool withKey);

}  // namespace ShopRules

struct GemPackOrder {
    static PaidOrder Of(const ShopSheet& row);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(GemPackOrder);
