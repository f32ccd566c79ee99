#include "meta/shop/piggy/PiggyBank.h"

#include <algorithm>
#include <optional>
#include <string_view>

#include "core/Tools.h"
#include "core/time/DailyTimer.h"
#include "data/UIName.h"
#include "data/formulas/Globality.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "data/tables/ShopSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/Goods.h"
#include "services/analytics/DTLogEvent.h"
#include "services/store/PaidOrder.h"

namespace {

PiggyBank BankOfRow(int rowId) {
    const auto& row = Goods::GetRow<ShopSheet>(rowId);
    const int most = RoundHalfEven(row.arg2);
    return {&row, RoundHalfEven(row.arg1), most, std::min(PlayerData::Instance().data.piggyBankCount, most)};
}

}  // namespace

PiggyBank PiggyBank::Current() {
    return BankOfRow(
        Globality::piggyShopIds.at(static_cast<std::size_t>(PlayerData::Instance().data.piggyBankStep)));
}

bool PiggyBank::IsUnlocked() {
    return Tools::IsUnlockFunction(Feature::PiggyBank);
}

void PiggyBank::AddPiggyCout(bool isWin) {
    if (!IsUnlocked()) return;
    const PiggyBank before = Current();
    const int count = std::min(before.current + (isWin ? Globality::PiggyBankWin : Globality::piggyBankLose),
                               before.maxGemNum);
    PlayerData::Instance().data.piggyBankCount = count;
    const auto reaches = [&](int mark) { return before.current < mark && count >= mark; };
    DailyTimer* timer = DailyTimer::FindInstance();
    if (timer && (reaches(before.midGemNum) || reaches(before.maxGemNum)))
        timer->AddOtherPushPage(UIName::PiggyBankPopup, 3);
}

void PiggyBank::ShowOn(Object& gauge, Puppet& pig) const {
    pig.SetFigure(row->id == Globality::piggyShopIds.back() ? "Piggy_lv2" : "Piggy_lv1");
    gauge.Get<Text>("p1Num/amount").SetText(midGemNum);
    gauge.Get<Text>("p2Num/amount").SetText(maxGemNum);
    ShowCount(gauge, current);
}

void PiggyBank::ShowCount(Object& gauge, int count) const {
    const float share = static_cast<float>(count) / static_cast<float>(maxGemNum);
    gauge.Get<Slider>("bar").SetValue(share);
    gauge.Get<Text>("tipPopup/content/amount").SetText(count);
    auto& marker = gauge.Get<RectTransform>("tipPopup");
    marker.SetAnchoredPosition(
        {std::clamp(share - 0.5f, -0.42f, 0.42f) * gauge.Get<RectTransform>("bar").Width(),
         marker.AnchoredPosition().y});
}

void PiggyBank::DropGemInto(Puppet& pig) {
    pig.Play("attack", PlayMode::Once);
    pig.Queue("await");
}

PaidOrder PiggyBankOrder::Of(const PiggyBank& bank, BP_IAP_PayClickState source) {
    return {.productId = bank.row->paymentID,
            .row = bank.row->id,
            .detail = std::max(bank.current, bank.midGemNum),
            .label = bank.row->logevent,
            .price = bank.row->PurchaseConsumptionQuantity1,
            .source = source};
}

Delivery PiggyBankOrder::Grant(const PaidOrder& order) {
    return Deliver(Settle({.source = DTLogEvent::gem_get_source::piggyBank,
                           .rewards = {{ShowRewardType::Gem, 1, order.detail}},
                           .mark = [] {
                               PlayerDataStruct& save = PlayerData::Instance().data;
                               // The gems stay in the bank until the last step is bought.
                               if (++save.piggyBankStep == std::ssize(Globality::piggyShopIds))
                                   save.piggyBankStep = save.piggyBankCount = 0;
                           }}));
}

std::optional<PaidOrder> PiggyBankOrder::FindByProduct(std::string_view productId) {
    for (const int rowId : Globality::piggyShopIds) {
        const PiggyBank bank = BankOfRow(rowId);
        if (bank.row->paymentID == productId) return Of(bank, BP_IAP_PayClickState::None);
    }
    return std::nullopt;
}
