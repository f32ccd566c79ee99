#include "meta/board/rules/BoardShop.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "meta/board/RedDot_MenuMonopolyEvnet_Root.h"
#include "meta/board/rules/BoardCells.h"
#include "meta/board/rules/BoardHero.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"

// ---- Packs

std::vector<ShowRewardData> BoardShop::RewardsOf(const MonopolyShop& pack) {
    return RewardsOfColumns(pack.rdTypeList, pack.rdValueKey, pack.rdValueList);
}

int BoardShop::PacksLeft(const MonopolyShop& pack) {
    const int* bought = GetMonopolyData().paymentId_payTimes.Find(pack.id);
    return std::max(pack.canPurchaseTimes - (bought ? *bought : 0), 0);
}

PaidOrder BoardShop::OrderOf(const MonopolyShop& pack) {
    return {.productId = pack.paymentId,
            .row = pack.id,
            .label = pack.logevent,
            .price = pack.costCount,
            .logsClick = false,  // the row reports its click under another name
            .logsPayment = false};
}

Delivery BoardPackOrder::Grant(const PaidOrder& order) {
    const MonopolyShop* pack = DataManager::Instance().GetData<MonopolyShop>(order.row);
    if (!pack) throw std::out_of_range("no pack " + std::to_string(order.row) + " in the board's shop");
    const auto afterGrant = [pack] {
        SocialManager::Instance().LogEvent(
            "Game_Monopoly", Languages::Format("{0}_point{1}_clip{2}",
                                               {pack->name, std::to_string(GetMonopolyPlayerData().score),
                                                std::to_string(GetMonopolyData().roleClipNum)}));
        BoardHero::UnlockIfComplete();
        RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot();
        EventCenter::Broadcast(UIEvent::MonopolyShop_RefreshUI);
    };
    return Deliver(Settle({.source = DTLogEvent::common_source::monopolyEvent,
                           .rewards = BoardShop::RewardsOf(*pack),
                           .mark = [pack] { ++GetMonopolyData().paymentId_payTimes[pack->id]; },
                           .afterGrant = afterGrant}));
}

std::optional<PaidOrder> BoardPackOrder::FindByProduct(std::string_view productId) {
    const std::vector<MonopolyShop>& packs = DataManager::Instance().GetRowDataList<MonopolyShop>();
    const auto pack = std::ranges::find(packs, productId, &MonopolyShop::paymentId);
    if (pack == packs.end()) return std::nullopt;
    return BoardShop::OrderOf(*pack);
}

// ---- The video

std::vector<ShowRewardData> BoardShop::VideoRewards() {
    std::vector<ShowRewardData> rewards{{ShowRewardType::Gold, -1, 100},
                                        {ShowRewardType::MonopolyDice, -1, 1}};
    if (!GetMonopolyData().MonopolyShop_VideoViewed)
        rewards.emplace_back(ShowRewardType::MonopolyControlDice, -1, 1);
    return rewards;
}

int BoardShop::VideosLeft() {
    return std::max(SHOPDAYVIDEOCOUNT - GetMonopolyData().shopVideoCount, 0);
}

Receipt BoardShop::TakeVideoRewards() {
    return Settle({.source = DTLogEvent::common_source::monopolyEvent,
                   .check = [] { return VideosLeft() > 0; },
                   .rewards = VideoRewards(),
                   .mark =
                       [] {
                           GetMonopolyData().MonopolyShop_VideoViewed = true;
                           ++GetMonopolyData().shopVideoCount;
                       },
                   .afterGrant = RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot});
}

// ---- Dice for gems

int BoardShop::DiceLeft() {
    return std::max(DAYDICEBUYCOUNT - GetMonopolyData().diceBuyCount, 0);
}

int BoardShop::DiceAt(float share, int most) {
    const float count = share * static_cast<float>(most);  // in double, 3/10 of 10 would be more than 3
    return Ceiling(count);
}

float BoardShop::ShareOfDice(int count, int most) {
    return most > 0 ? static_cast<float>(count) / static_cast<float>(most) : 0.0f;
}

Receipt BoardShop::BuyDice(int count) {
    const auto charge = [count] {
        return PlayerData::Instance().CostGem(count * GEMCOSTPREDICE,
                                              DTLogEvent::gem_spend_source::monopolyEventBuyDice);
    };
    const auto afterGrant = [count] {
        SocialManager::Instance().LogEvent("Game_Monopoly",
                                           Languages::Format("PurchaseDice{0}", {std::to_string(count)}));
        RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot();
    };
    return Settle({.check = [count] { return count > 0 && count <= DiceLeft(); },
                   .rewards = {{ShowRewardType::MonopolyDice, -1, count}},
                   .charge = charge,
                   .mark = [count] { GetMonopolyData().diceBuyCount += count; },
                   .afterGrant = afterGrant});
}
