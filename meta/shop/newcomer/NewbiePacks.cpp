#include "meta/shop/newcomer/NewbiePacks.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "data/save/PlayerData.h"
#include "data/save/ShopRecords.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "meta/shop/goods/Goods.h"
#include "services/analytics/DTLogEvent.h"
#include "services/store/PaidOrder.h"
#include "ui/badges/RedDotSystem.h"

namespace {

std::string BadgeOfPack(int pack) {
    return "Menu_Newbie_Pack" + std::to_string(pack + 1);
}

std::array<int, NewbiePacks::PacksPerTier> PacksOf(int tier) {
    const int first = tier * NewbiePacks::RowsPerTier;
    return {first, first + 1, first + 2};
}

/// Returns whether the pack brings a hero for whom `isWanted` is true. The home window asks in each refresh,
/// so nothing is copied.
bool HasHero(int pack, const auto& isWanted) {
    const auto hasDay = [&](const std::vector<int>& types, const std::vector<int>& keys) {
        for (std::size_t i = 0; i < std::min(types.size(), keys.size()); ++i) {
            if (types[i] == static_cast<int>(ShowRewardType::Role) &&
                isWanted(DataManager::Instance().GetRoleTypeBySheetId(keys[i])))
                return true;
        }
        return false;
    };
    const SignInPack& row = NewbiePacks::RowOf(pack);
    return hasDay(row.rdTypeList1, row.rdKeyList1) || hasDay(row.rdTypeList2, row.rdKeyList2) ||
           hasDay(row.rdTypeList3, row.rdKeyList3);
}

void SelectUnLockPack(int pack) {
    if (NewbiePacks::IsBought(pack)) return;
    PlayerData::Instance().data.newbieUnlock[pack] = 1;
    PlayerData::Instance().data.newbieDic[pack] = {};
    Goods::RefreshBadge(BadgeOfPack(pack));
}

}  // namespace

const SignInPack& NewbiePacks::RowOf(int pack) {
    return DataManager::Instance().GetRowDataList<SignInPack>().at(static_cast<std::size_t>(pack));
}

std::vector<ShowRewardData> NewbiePacks::GetPackRewads(int pack, int day) {
    const SignInPack& row = RowOf(pack);
    if (day == 1) return RewardsOfColumns(row.rdTypeList1, row.rdKeyList1, row.rdValueKey1);
    if (day == 2) return RewardsOfColumns(row.rdTypeList2, row.rdKeyList2, row.rdValueKey2);
    return RewardsOfColumns(row.rdTypeList3, row.rdKeyList3, row.rdValueKey3);
}

bool NewbiePacks::IsBought(int pack) {
    return PlayerData::Instance().data.newbieUnlock.Has(pack);
}

bool NewbiePacks::IsForSale(int pack) {
    return !IsBought(pack) &&
           !HasHero(pack, [](RoleType hero) { return PlayerData::Instance().IsUnlockRole(hero); });
}

std::optional<int> NewbiePacks::FindPackWith(RoleType hero) {
    for (int tier = 0; tier < std::ssize(TierFeatures); ++tier) {
        for (const int pack : PacksOf(tier)) {
            if (HasHero(pack, [hero](RoleType each) { return each == hero; })) return pack;
        }
    }
    return std::nullopt;
}

bool NewbiePacks::IsTierCheaper(int tier) {
    const int first = tier * RowsPerTier;
    float rest = 0.0f;
    for (int pack = first; pack < first + PacksPerTier; ++pack) {
        if (IsForSale(pack)) rest += RowOf(pack).PurchaseConsumptionQuantity;
    }
    return RowOf(first + PacksPerTier).PurchaseConsumptionQuantity < rest;
}

int NewbiePacks::ClaimCount(int pack) {
    const NewbieSignInData* record = PlayerData::Instance().data.newbieDic.Find(pack);
    return record ? record->signInCount : 0;
}

bool NewbiePacks::IsNewDay(int pack) {
    const NewbieSignInData* record = PlayerData::Instance().data.newbieDic.Find(pack);
    return record && record->signInCount < Days && TimerSvc::CheckServerTime() &&
           record->lastSignInTime < TimerSvc::GetTodayMillisecond();
}

bool NewbiePacks::HasNewDay(int tier) {
    return std::ranges::any_of(PacksOf(tier), IsNewDay);
}

bool NewbiePacks::IsFinished(int tier) {
    return std::ranges::all_of(PacksOf(tier), [](int pack) {
        return ClaimCount(pack) >= Days || !(IsBought(pack) || IsForSale(pack));
    });
}

bool NewbiePacks::IsOpen(int tier) {
    const Feature feature = TierFeatures.at(static_cast<std::size_t>(tier));
    const bool isReachable = Tools::IsUnlockFunction(feature) || std::ranges::any_of(PacksOf(tier), IsBought);
    return isReachable && !IsFinished(tier);
}

std::vector<int> NewbiePacks::OpenTiers() {
    std::vector<int> tiers;
    for (int tier = 0; tier < std::ssize(TierFeatures); ++tier) {
        if (IsOpen(tier)) tiers.push_back(tier);
    }
    return tiers;
}

Receipt NewbiePacks::Claim(int pack, int day) {
    return Settle({.source = DTLogEvent::common_source::signIn,
                   .check = [=] { return IsNewDay(pack) && day == ClaimCount(pack) + 1; },
                   .draw = [=] { return Goods::OpenTotalRewards(GetPackRewads(pack, day)); },
                   .mark =
                       [=] {
                           NewbieSignInData& record = PlayerData::Instance().data.newbieDic[pack];
                           ++record.signInCount;
                           record.lastSignInTime = static_cast<std::int64_t>(TimerSvc::serverTime);
                           record.newbiePackDic[day].isSign = true;
                       },
                   .afterGrant = [=] { Goods::RefreshBadge(BadgeOfPack(pack)); }});
}

void NewbiePacks::RefreshBadges() {
    for (int tier = 0; tier < std::ssize(TierFeatures); ++tier) {
        for (const int pack : PacksOf(tier))
            Goods::RefreshBadge(BadgeOfPack(pack));
    }
}

PaidOrder NewbiePackOrder::Of(int pack) {
    return {.productId = NewbiePacks::RowOf(pack).paymentID,
            .row = pack,
            .label = "TabulonGenerated.SignInPack",
            .logsClick = false,
            .logsPayment = false};
}

Delivery NewbiePackOrder::Grant(const PaidOrder& order) {
    Settle({.mark = [&order] {
        if (order.row % NewbiePacks::RowsPerTier < NewbiePacks::PacksPerTier)
            return SelectUnLockPack(order.row);
        std::ranges::for_each(PacksOf(order.row / NewbiePacks::RowsPerTier), SelectUnLockPack);
    }});
    return {};
}

std::optional<PaidOrder> NewbiePackOrder::FindByProduct(std::string_view productId) {
    const auto& rows = DataManager::Instance().GetRowDataList<SignInPack>();
    const auto row = std::ranges::find(rows, productId, &SignInPack::paymentID);
    if (row == rows.end()) return std::nullopt;
    return Of(static_cast<int>(row - rows.begin()));
}

void RedDot_NewbieSignIn_Root::Init() {
    std::vector<RedDotTreeNode> nodes;
    for (int tier = 0; tier < std::ssize(NewbiePacks::TierFeatures); ++tier) {
        const std::string page = "Menu_Newbie_PackP" + std::to_string(tier + 1);
        nodes.push_back(BadgeWhen(page, "", [tier] { return NewbiePacks::HasNewDay(tier); }));
        for (const int pack : PacksOf(tier))
            nodes.push_back(
                BadgeWhen(BadgeOfPack(pack), page, [pack] { return NewbiePacks::IsNewDay(pack); }));
    }
    RedDotSystem::Instance().InitlizateRedDotTree(std::move(nodes));
}
