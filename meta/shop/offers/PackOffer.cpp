#include "meta/shop/offers/PackOffer.h"

#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Tools.h"
#include "core/time/DailyTimer.h"
#include "data/GameTypes.h"
#include "data/rewards/Deal.h"
#include "data/rewards/RewardDraws.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "data/tables/RewardSheets.h"
#include "engine/scene/Component.h"
#include "meta/shop/goods/Goods.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "services/store/PaidOrder.h"
#include "ui/pages/GUIManager.h"

namespace {

PaidOrder OrderOfPack(const PackOffer& offer, BP_IAP_PayClickState source) {
    const PackSheet& row = *offer.row;
    return {.productId = row.paymentID,
            .row = row.id,
            .detail = static_cast<int>(offer.trap),
            .label = row.logevent,
            .price = row.PurchaseConsumptionQuantity,
            .source = source,
            .rewards = offer.rewards};
}

DTLogEvent::Source GainSourceOf(const PaidOrder& order) {
    using namespace DTLogEvent::common_source;
    if (order.source == BP_IAP_PayClickState::Shop) return shoppackitem;
    return order.row == PackOffer::NewbiePack ? newbiepack
           : order.row == PackOffer::RolePack ? rolepack
                                              : specialoffer;
}

void LogSendRewardEvent(const PackOffer& offer, bool isFromList) {
    const int id = offer.row->id;
    const bool isAssist = offer.trap != TrapType::Count;
    if (isFromList && !isAssist && id != PackOffer::NewbiePack && id != PackOffer::MainPushPack &&
        id != PackOffer::RolePack)
        return;
    SocialManager& social = SocialManager::Instance();
    social.LogEvent("Game_Pack", "Pack" + std::to_string(id) + "_Item" + offer.Item() + "_" +
                                     IAPLogDataMgr::GetDifficultyLevelId());
    if (isAssist && !isFromList)
        social.LogEvent("Game_Pack", "AsistantPack" + std::to_string(id) + "_Trap" + offer.Item() +
                                         "_TrapLV" +
                                         std::to_string(PlayerData::Instance().GetTrapLv(offer.trap)));
}

}  // namespace

PackOffer PackOffer::Draw(const PackSheet& row, TrapType trap, bool isDrawOnly) {
    const DataManager& tables = DataManager::Instance();
    std::vector<ShowRewardData> rewards;
    if (row.id == RolePack)
        rewards.emplace_back(ShowRewardType::Role, Truncate(row.arg1), 1);
    else if (const auto* draw = tables.GetData<RewardSheet>(Truncate(row.arg1)))
        rewards = Tools::GetChestReward(*draw);
    if (!isDrawOnly && row.Gold > 0) rewards.emplace_back(ShowRewardType::Gold, 0, row.Gold);
    if (!isDrawOnly && row.Diamond > 0) rewards.emplace_back(ShowRewardType::Gem, 1, row.Diamond);
    if (trap != TrapType::Count)
        rewards.emplace_back(ShowRewardType::Card, tables.GetTrapIdByType(trap),
                             Tools::GetArrayItemSafe(row.arg2, PlayerData::Instance().GetCardQuality(trap)));
    return {&row, trap, Tools::FormatRewards(rewards)};
}

std::chrono::milliseconds PackOffer::TimeLeft() const {
    const DailyTimer* timer = DailyTimer::FindInstance();
    if (!timer) return {};
    return trap == TrapType::Count ? timer->GetTLPackResidueTime(row->id) : timer->GetCAPackResidueTime(trap);
}

bool PackOffer::IsOver() const {
    const PlayerData& player = PlayerData::Instance();
    const bool isHeld = trap == TrapType::Count ? player.HasTLPack(row->id) : player.HasCardAssistPack(trap);
    return row->TimeLimit < 0 ? IsSoldOut() : !isHeld || TimeLeft().count() <= 0;
}

bool PackOffer::IsSoldOut() const {
    const PlayerData& player = PlayerData::Instance();
    if (row->id == NewbiePack) return player.data.newbiePack;
    return row->id == RolePack &&
           player.IsUnlockRole(DataManager::Instance().GetRoleTypeBySheetId(Truncate(row->arg1)));
}

std::string PackOffer::Item() const {
    if (trap != TrapType::Count) return std::to_string(DataManager::Instance().GetTrapIdByType(trap));
    const auto* draw =
        row->id == RolePack ? nullptr : DataManager::Instance().GetData<RewardSheet>(Truncate(row->arg1));
    return std::to_string(draw ? Tools::GetArrayItemSafe(draw->rdValueKey, 0) : Truncate(row->arg1));
}

void PackOffer::Buy(BP_IAP_PayClickState source, Component& page, std::function<void()> onPaid) const {
    if (IsSoldOut()) return GUIManager::Instance().ShowTipViewByI2("Tips_Havebought");
    // The hero's pack is also sold on the hero's page, when it is not on offer.
    if (IsOver() && row->id != RolePack) return;
    Goods::Buy<PackOrder>(OrderOfPack(*this, source), page, std::move(onPaid));
}

Delivery PackOrder::Grant(const PaidOrder& order) {
    const auto& row = Goods::GetRow<PackSheet>(order.row);
    const auto trap = static_cast<TrapType>(order.detail);
    const PackOffer offer{&row, trap, order.rewards};
    LogSendRewardEvent(offer, order.source == BP_IAP_PayClickState::Shop);
    return Deliver(Settle({.source = GainSourceOf(order),
                           .rewards = offer.rewards,
                           .mark =
                               [&] {
                                   if (DailyTimer* timer = DailyTimer::FindInstance())
                                       timer->BuyPackSucceed(row.id);
                                   trap == TrapType::Count ? PlayerData::Instance().RemoveTLPack(row.id)
                                                           : PlayerData::Instance().RemoveCaPack(trap);
                               },
                           .afterGrant = [] { Goods::RefreshBadge("Store_GiftBag_Root"); }}));
}

std::optional<PaidOrder> PackOrder::FindByProduct(std::string_view productId) {
    for (const auto& [trap, pack] : PlayerData::Instance().data.cardAssistPacks) {
        const auto& row = Goods::GetRow<PackSheet>(pack.stId);
        if (row.paymentID == productId)
            return OrderOfPack(PackOffer::Draw(row, trap), BP_IAP_PayClickState::None);
    }
    for (const PackSheet& row : DataManager::Instance().GetRowDataList<PackSheet>()) {
        // Only packs with drawn contents or a hero. The blessings' pack is sold elsewhere, and for a
        // card-assist pack the trap would be missing.
        if (row.paymentID == productId && row.arg1 > 0.0f)
            return OrderOfPack(PackOffer::Draw(row, TrapType::Count), BP_IAP_PayClickState::None);
    }
    return std::nullopt;
}
