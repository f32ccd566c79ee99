#include "meta/shop/monthly/MonthlyCardViewMono.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "services/store/PurchaseRoad.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/RewardInfoContainer.h"

namespace {

std::string WithNumber(std::string_view term, int number) {
    TextParameters parameters;
    parameters["parameter"] = std::to_string(number);
    return Languages::Translate(term, parameters);
}

void ShowEffects(Object& card, const MonthlyCardRow& row) {
    constexpr int MostEffects = 4;
    if (row.effectCount > MostEffects) LogError(card.name + "EffectTexts Count OverMax");
    std::vector<std::string> effects;
    for (int i = 1; i <= std::min(row.effectCount, MostEffects); ++i)
        effects.push_back(Tools::GetLanguageText(row, "effect" + std::to_string(i) + "Desc"));
    FillRows(card.GetChild("effects"), effects,
             [](Object& line, const std::string& text) { line.Get<Text>("text").SetText(text); });
}

}  // namespace

void MonthlyCardViewMono::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    Languages::OnChange().Listen(*this, &MonthlyCardViewMono::Refresh);
}

void MonthlyCardViewMono::OnShow() {
    PlayerData::Instance().data.monthlyCardRead = true;
    Refresh();
}

void MonthlyCardViewMono::Refresh() {
    ShowCard(*normal, MonthlyCardType::MonthlyCardNormal);
    ShowCard(*senior, MonthlyCardType::MonthlyCardSenior);
    RedDot_MonthlyCard_Root::UpdateMonthlyCardRedDot();
}

void MonthlyCardViewMono::ShowCard(Object& card, MonthlyCardType type) {
    const MonthlyCardRow& row = MonthlyCardSystem::RowOf(type);
    const bool isActive = MonthlyCardSystem::IsUnlock(type);
    card.GetChild("notActive").SetActive(!isActive);
    card.Get<Text>("remainder")
        .SetText(isActive ? WithNumber("Common_DaysRemain", MonthlyCardSystem::GetRemainDays(type)) : "");
    card.Get<Text>("worth/desc")
        .SetText(WithNumber("Common_MonthlyCardDesc",
                            row.buyTimeGemCount + row.dailyGemCount * MonthlyCardSystem::monthlyCardDays));
    ShowEffects(card, row);
    const auto showRewards = [&card](std::string_view panel, int gems, int tickets) {
        card.Get<RewardInfoContainer>(panel).AddDisplayItem(MonthlyCardSystem::GemsAndTickets(gems, tickets));
    };
    showRewards("buyRewards", row.buyTimeGemCount, row.buyTimeVideoTicketCount);
    showRewards("dailyRewards", row.dailyGemCount, row.dailyVideoTicketCount);
    card.Get<Text>("perDayTickets")
        .SetText(type == MonthlyCardType::MonthlyCardSenior
                     ? WithNumber("Common_SeniorMonthlyCardPerDayADTicket", row.dailyVideoTicketCount)
                     : "");
    ShowButton(card, type);
}

void MonthlyCardViewMono::ShowButton(Object& card, MonthlyCardType type) {
    const bool isActive = MonthlyCardSystem::IsUnlock(type),
               isClaimable = MonthlyCardSystem::IsClaimable(type);
    auto& buy = card.Get<Button>("buyBtn");
    buy.GetObject().SetActive(!isActive);
    buy.GetObject()
        .Get<Text>("face/content/label")
        .SetText(PurchaseRoad::PriceText(MonthlyCardSystem::RowOf(type).paymentId));
    buy.onClick.ListenAnew(*this, [this, type] {
        Goods::Buy<MonthlyCardOrder>(MonthlyCardOrder::Of(type), *this, [this] { Refresh(); });
    });

    auto& claim = card.Get<Button>("claimBtn");
    claim.GetObject().SetActive(isActive);
    claim.SetInteractable(isClaimable);
    claim.GetObject().GetChild("badge").SetActive(isClaimable);
    claim.GetObject()
        .Get<Text>("face/content/label")
        .SetTerm(isClaimable ? "Common_Claim" : "Tips_PeriodicGiftPack_ReceivedToday");
    claim.onClick.ListenAnew(*this, &MonthlyCardViewMono::OnClaimClick, type);
}

void MonthlyCardViewMono::OnClaimClick(MonthlyCardType type) {
    MonthlyCardSystem::SendCardDayReward(type).Show();
    Refresh();
}
