#include "meta/shop/monthly/MonthlyCardViewMono.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "core/Tools.h"
#include "data/rewards/RewardDraws.h"
#include "data/rewards/RewardInfoContainer.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "services/store/PurchaseRoad.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Rows.h"

namespace {

std::string WithNumber(std::string_view term, int number) {
    TextParameters parameters;
    parameters["parameter"] = std::to_string(number);
    return Languages::Translate(term, parameters);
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
    const bool isActive = MonthlyCardSystem::IsUnlock(type),
               isClaimable = MonthlyCardSystem::IsClaimable(type);
    card.Get<Text>("remainder")
        .SetText(isActive ? WithNumber("Common_DaysRemain", MonthlyCardSystem::GetRemainDays(type))
                          : Languages::Translate("Common_NotEffective"));
    card.Get<Text>("worth/desc")
        .SetText(WithNumber("Common_MonthlyCardDesc",
                            row.buyTimeGemCount + row.dailyGemCount * MonthlyCardSystem::monthlyCardDays));
    std::vector<std::string> effects;
    for (int i = 1; i <= std::min(row.effectCount, 4); ++i)
        effects.push_back(Tools::GetLanguageText(row, "effect" + std::to_string(i) + "Desc"));
    FillRows(card.GetChild("effects"), effects,
             [](Object& line, const std::string& text) { line.Get<Text>("text").SetText(text); });
    const auto showRewards = [&card](std::string_view panel, int gems, int tickets) {
        card.Get<RewardInfoContainer>(panel).AddDisplayItem(Tools::FormatRewards(
            {{ShowRewardType::Gem, -1, gems}, {ShowRewardType::VideoTicket, -1, tickets}}));
    };
    showRewards("buyRewards", row.buyTimeGemCount, row.buyTimeVideoTicketCount);
    showRewards("dailyRewards", row.dailyGemCount, row.dailyVideoTicketCount);

    auto& button = card.Get<Button>("action");
    button.SetInteractable(!isActive || isClaimable);
    button.onClick.ListenAnew(*this, &MonthlyCardViewMono::OnCardClick, type);
    card.Get<Text>("action/face/content/label")
        .SetText(!isActive ? PurchaseRoad::PriceText(row.paymentId)
                           : Languages::Translate(isClaimable ? "Common_Claim"
                                                              : "Tips_PeriodicGiftPack_ReceivedToday"));
}

void MonthlyCardViewMono::OnCardClick(MonthlyCardType type) {
    if (!MonthlyCardSystem::IsUnlock(type))
        return Goods::Buy<MonthlyCardOrder>(MonthlyCardOrder::Of(type), *this, [this] { Refresh(); });
    MonthlyCardSystem::SendCardDayReward(type).Show();
    Refresh();
}
