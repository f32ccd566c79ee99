#include "meta/heroes/chests/TrapLottery.h"

#include <algorithm>
#include <optional>
#include <string>

#include "core/Tools.h"
#include "data/GameTypes.h"
#include "data/rewards/RewardDraws.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"

namespace TrapLottery {
namespace {

bool IsCard(const ShowRewardData& pull) {
    return pull.rewardType == ShowRewardType::Card || pull.rewardType == ShowRewardType::CardChip;
}

bool IsPurple(const ShowRewardData& pull) {
    return IsCard(pull) && NeededRow<TrapSheet>(pull.rdKey).cardQuality == 3;
}

std::vector<ShowRewardData> FirstTen() {
    std::vector<ShowRewardData> list;
    const auto addTrap = [&list](TrapType trap) {
        const int row = DataManager::Instance().GetTrapIdByType(trap);
        const bool isKnown =
            PlayerData::Instance().HasTrap(trap) || std::ranges::count(list, row, &ShowRewardData::rdKey) > 0;
        list.emplace_back(isKnown ? ShowRewardType::CardChip : ShowRewardType::Card, row, 1);
    };
    using enum TrapType;
    for (const TrapType trap : {Spike, Barricade, Dart, Push, Spike, Barricade, Dart, Spike})
        addTrap(trap);
    list.emplace(list.begin() + 2, ShowRewardType::CardGear, 0, 10);
    list.emplace(list.begin() + 6, ShowRewardType::CardGear, 0, 5);
    return list;
}

std::optional<ShowRewardData> Pull(int pool, bool keepsPurple) {
    constexpr int mostTries = 100;  // then a purple card is taken, since the pool may have no others
    for (int tries = 1;; ++tries) {
        const auto drawn = Tools::GetChestRewardByShopSheetId(pool, {.count = 1, .onlyReachableCards = true});
        if (drawn.empty()) return std::nullopt;
        if (keepsPurple || !IsPurple(drawn.front()) || tries == mostTries) return drawn.front();
    }
}

int ChoosePool(ShopData& shop) {
    if (shop.openTrapChestCount - shop.openTrapChestLastPurpleTrap >= ForcePurpleBonus - 1) {
        shop.firstCardFiftyGuarantee = true;
        return SHOPSHEETIDFIFTY;
    }
    return shop.openTrapChestCount - shop.openTrapChestLastTrap >= ForceBonus - 1 ? SHOPSHEETIDTEN
                                                                                  : SHOPSHEETID;
}

void Record(int num, bool withKeys) {
    PlayerData& player = PlayerData::Instance();
    const auto& row = NeededRow<ShopSheet>(SHOPSHEETID);
    ChestInfo& record = player.data.chestOpenRecord[SHOPSHEETID];
    record = {SHOPSHEETID, row.type, record.chestCount + 1};
    player.data.chestType_Count[1] += num;
    DailyMissionManager::ReportProgress(DailyMissionType::OpenChestAtWill, num);
    if (row.Gold > 0)
        ShowRewardData(ShowRewardType::Gold, -1,
                       Truncate(static_cast<float>(row.Gold) / 10.0f * static_cast<float>(num)))
            .SendReward(DTLogEvent::common_source::shop_cardChest_lottery);
    ShopData& shop = player.data.shopData;
    int& bought = withKeys ? (num == 1 ? shop.cardLotteryKeyOnce : shop.cardLotteryKeyTentimes)
                           : (num == 1 ? shop.cardLotteryGemOnce : shop.cardLotteryGemTentimes);
    SocialManager::Instance().LogEvent("Game_CardShop",
                                       std::string(num == 1 ? "CardShop_Once_" : "CardShop_tenth_") +
                                           (withKeys ? "Key_" : "Diamonds_") + std::to_string(++bought));
}

}  // namespace

std::vector<ShowRewardData> Draw(int num, ShopData& shop) {
    const bool isFirstTen = num != 1 && std::exchange(shop.firstCardTenLottery, false);
    const std::vector<ShowRewardData> fixed = isFirstTen ? FirstTen() : std::vector<ShowRewardData>();
    std::vector<ShowRewardData> pulls;
    while (std::ssize(pulls) < num) {
        const int pool = ChoosePool(shop);
        const auto pull = isFirstTen ? fixed.at(pulls.size()) : Pull(pool, shop.firstCardFiftyGuarantee);
        if (!pull) return {};
        pulls.push_back(*pull);
        ++shop.openTrapChestCount;
        if (IsCard(*pull)) shop.openTrapChestLastTrap = shop.openTrapChestCount;
        if (IsPurple(*pull)) shop.openTrapChestLastPurpleTrap = shop.openTrapChestCount;
    }
    return pulls;
}

Receipt Buy(int num, bool withKeys) {
    PlayerData& player = PlayerData::Instance();
    ShopData after = player.data.shopData;
    const std::vector<ShowRewardData> pulls = Draw(num, after);
    return Settle({.source = DTLogEvent::common_source::shop_cardChest_lottery,
                   .check = [&] { return !pulls.empty(); },
                   .rewards = pulls,
                   .charge =
                       [&] {
                           return withKeys ? player.ConsumeChestKey(
                                                 ChestKeyType::key_3, num,
                                                 DTLogEvent::chestkey_spend_source::cardLottery, {"key_3"})
                                           : player.CostGem(num == 1 ? ConsumeGem : ConsumeGemTen,
                                                            DTLogEvent::gem_spend_source::trap_lottery);
                       },
                   .mark = [&] { player.data.shopData = after; },
                   .afterGrant = [&] { Record(num, withKeys); }});
}

}  // namespace TrapLottery
