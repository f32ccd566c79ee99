#include "data/rewards/Deal.h"

#include <utility>

#include "data/rewards/OneWrite.h"
#include "data/save/PlayerData.h"
#include "engine/scene/Guarded.h"
#include "ui/rewards/PurchaseResultPopup.h"

namespace {

Receipt Exchange(const Deal& deal) {
    if (deal.check && !deal.check()) return {};
    Receipt receipt{true, deal.rewards};
    if (deal.draw) {
        for (ShowRewardData& drawn : deal.draw())
            receipt.rewards.push_back(std::move(drawn));
    }
    if (deal.charge && !deal.charge()) return {};
    PlayerData::Instance().data.CountDeed();
    // The player has paid: a step that throws from here on must not cost them the others.
    constexpr std::string_view who = "a deal";
    if (deal.mark) CallGuarded(who, deal.mark);
    for (ShowRewardData& reward : receipt.rewards)
        CallGuarded(who, [&] { reward.SendReward(deal.source); });
    if (deal.afterGrant) CallGuarded(who, deal.afterGrant);
    return receipt;
}

}  // namespace

Receipt Settle(const Deal& deal) {
    const OneWrite write;
    const Receipt receipt = Exchange(deal);
    if (receipt) write.Owe(deal.hasCloudCopy);
    return receipt;
}

bool IsDealUnderWay() {
    return OneWrite::IsOpen();
}

void Receipt::Show() const {
    if (rewards.empty()) return;
    PurchaseResultPopup::Open(rewards);
}
