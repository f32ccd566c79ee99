/*
 * Decides which red dots the shop shows and hands them to RedDotSystem as a tree. The table
 * ShopTabBadges pairs a badge key with a test on the save; Init turns each entry into a node under
 * Store_Shop_Root, next to the pack tab's node. The tests read the save when they are called, so
 * later changes count without building the tree again. The pack badge also depends on a static
 * read flag shared through RedDotDataMgr.
 */
#include "meta/shop/window/RedDot_Store_Root.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "data/GameTypes.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "meta/shop/goods/Goods.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

namespace {

struct ShopBadge {
    const char* key;
    bool (*isShown)(const PlayerData&);
};
constexpr ShopBadge ShopTabBadges[] = {
    {"Store_Free_Gold",
     [](const PlayerData& player) {
         return player.data.shopData.goldCardFreeCoutForDaily > 0 ||
                player.data.shopData.goldRealFreeCount > 0;
     }},
    {"Store_FreeGem",
     [](const PlayerData& player) {
         return player.data.shopData.gemFreeCount > 0 || player.data.shopData.gemRealFreeCount > 0;
     }},
    {"Store_Chest_Normal",
     [](const PlayerData& player) { return player.data.shopData.woodChestFreeCount > 0; }},
    {"Store_DailyOffers_FreeGift",
     [](const PlayerData& player) { return player.data.shopData.dailyOffersFreeCount > 0; }},
    {"Store_WoodChestKey",
     [](const PlayerData& player) { return player.GetChestKeyCount(ChestKeyType::key_1) > 0; }},
    {"Store_GoldenChestKey",
     [](const PlayerData& player) { return player.GetChestKeyCount(ChestKeyType::key_2) > 0; }},
    {"Store_GrandMasterChestKey",
     [](const PlayerData& player) { return player.GetChestKeyCount(ChestKeyType::key_3) > 0; }},
};

bool HasShopTabBadge() {
    return std::ranges::any_of(ShopTabBadges,
                               [](const ShopBadge& badge) { return badge.isShown(PlayerData::Instance()); });
}

bool HasPackTabBadge() {
    const PlayerDataStruct& save = PlayerData::Instance().data;
    // With no pack left there is nothing to read, so the flag is set here, as a side effect of
    // asking. It stays set until something clears it, as Init does.
    if (save.timeLimitPack.IsEmpty() && save.cardAssistPacks.IsEmpty())
        RedDotDataMgr::Store_Tap_GiftBag_Root_isRead = true;
    return !RedDotDataMgr::Store_Tap_GiftBag_Root_isRead;
}

}  // namespace

void RedDot_Store_Root::Init() {
    // Store_Root repeats the tests of both tabs, so a new tab badge has to be added to its test
    // too.
    std::vector nodes{BadgeWhen("Store_Root", "", [] { return HasShopTabBadge() || HasPackTabBadge(); }),
                      BadgeWhen("Store_Shop_Root", "Store_Root", HasShopTabBadge),
                      BadgeWhen("Store_GiftBag_Root", "Store_Root", HasPackTabBadge),
                      BadgeWhen("Store_DailyOffers_FreeRefrash", "",
                                [] { return PlayerData::Instance().data.shopData.dailyRefreshCount > 0; })};
    // The lambda keeps a reference into the table; that holds after Init returns because the table
    // is a namespace-scope constant.
    for (const ShopBadge& badge : ShopTabBadges)
        nodes.push_back(BadgeWhen(badge.key, "Store_Shop_Root",
                                  [&badge] { return badge.isShown(PlayerData::Instance()); }));
    RedDotSystem::Instance().InitlizateRedDotTree(std::move(nodes));
    RedDotDataMgr::Store_Tap_GiftBag_Root_isRead = false;
    RedDotSystem::Instance().UpdateParentToChildNode("Store_Root");
}

void RedDot_Store_Root::SetGiftBagRedDotState(bool isRead) {
    RedDotDataMgr::Store_Tap_GiftBag_Root_isRead = isRead;
    Goods::RefreshBadge("Store_GiftBag_Root");
}
