#include "meta/shop/monthly/MonthlyCardSystem.h"

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Tools.h"
#include "core/remote/Version.h"
#include "core/time/TimerSvc.h"
#include "data/rewards/Deal.h"
#include "data/rewards/RewardDraws.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "data/save/ShopRecords.h"
#include "engine/system/Languages.h"
#include "meta/shop/goods/Goods.h"
#include "online/mail/MailManager.h"
#include "services/facade/SocialManager.h"
#include "services/store/PaidOrder.h"
#include "ui/badges/RedDotSystem.h"

namespace {

int TodayNumber() {
    return static_cast<int>(TimerSvc::serverTime / TimerSvc::DayMilliseconds);
}

MonthlyCard& SavedCard(MonthlyCardType type) {
    PlayerDataStruct& save = PlayerData::Instance().data;
    return type == MonthlyCardType::MonthlyCardNormal ? save.monthlyCardNormal : save.monthlyCardSenior;
}

bool& IsDayTaken(MonthlyCardType type) {
    PlayerDataStruct& save = PlayerData::Instance().data;
    return type == MonthlyCardType::MonthlyCardNormal ? save.normalCardDayGet : save.seniorCardDayGet;
}

/// Stores today's rewards of both cards that are not yet claimed.
void RecordUnclaimed() {
    int gems = 0, tickets = 0;
    for (const MonthlyCardType type : MonthlyCardSystem::Types) {
        if (!MonthlyCardSystem::IsClaimable(type)) continue;
        gems += SavedCard(type)._monthlyCardBonusValue.dailyGemCount;
        tickets += SavedCard(type)._monthlyCardBonusValue.dailyVideoTicketCount;
    }
    auto& unclaimed = PlayerData::Instance().data.monthlyGemNotGet;
    if (gems > 0 || tickets > 0)
        unclaimed[TodayNumber()] = MonthlyCardSystem::GemsAndTickets(gems, tickets);
    else
        unclaimed.Remove(TodayNumber());
    RedDot_MonthlyCard_Root::UpdateMonthlyCardRedDot();
}

MailConfig MailOfDay(int day, const std::vector<ShowRewardData>& rewards) {
    MailConfig mail;
    mail.id = std::to_string(Tools::GetTimestamp() + day);  // several are made in one millisecond
    mail.version = std::strtof(std::string(GameVersion).c_str(), nullptr);
    mail.language = MailManager::LanguageCodeList.front();
    mail.device = "Android";
    for (const std::string_view code : MailManager::LanguageCodeList)
        mail.titles.push_back(Languages::TranslateTo(code, "Common_MonthlyCardReward"));
    mail.messages.resize(mail.titles.size());
    mail.day = MonthlyCardSystem::monthlyCardDays;
    mail.items = rewards;
    return mail;
}

}  // namespace

const MonthlyCardRow& MonthlyCardSystem::RowOf(MonthlyCardType type) {
    return Goods::GetRow<MonthlyCardRow>(static_cast<int>(type));
}

std::vector<ShowRewardData> MonthlyCardSystem::GemsAndTickets(int gems, int tickets) {
    return Tools::FormatRewards(
        {{ShowRewardType::Gem, -1, gems}, {ShowRewardType::VideoTicket, -1, tickets}});
}

int MonthlyCardSystem::GetRemainDays(MonthlyCardType type) {
    return SavedCard(type).daysFromcheckStartDay - TodayNumber();
}

bool MonthlyCardSystem::IsClaimable(MonthlyCardType type) {
    return IsUnlock(type) && !IsDayTaken(type);
}

Receipt MonthlyCardSystem::BuyMonthlyCard(MonthlyCardType type) {
    const MonthlyCardRow& row = RowOf(type);
    const int days = IsDayTaken(type) ? 0 : 1;
    return Settle({.rewards = GemsAndTickets(row.buyTimeGemCount + days * row.dailyGemCount,
                                             row.buyTimeVideoTicketCount + days * row.dailyVideoTicketCount),
                   .mark =
                       [&] {
                           MonthlyCard& card = SavedCard(type);
                           card.daysFromcheckStartDay =
                               std::max(card.daysFromcheckStartDay, TodayNumber() - 1) + monthlyCardDays;
                           card._monthlyCardBonusValue = {row.afkBounsRate,  row.quickAfkCountPlus,
                                                          row.powerLimitUp,  row.unLockSpeedFour != 0,
                                                          row.dailyGemCount, row.dailyVideoTicketCount};
                           IsDayTaken(type) = true;
                       },
                   .afterGrant = RecordUnclaimed});
}

Receipt MonthlyCardSystem::SendCardDayReward(MonthlyCardType type) {
    const MonthlyCardBonusValue& bonus = SavedCard(type)._monthlyCardBonusValue;
    return Settle({.check = [type] { return IsClaimable(type); },
                   .rewards = GemsAndTickets(bonus.dailyGemCount, bonus.dailyVideoTicketCount),
                   .mark = [type] { IsDayTaken(type) = true; },
                   .afterGrant = RecordUnclaimed});
}

void MonthlyCardSystem::CheckTodayMonthlyCard() {
    if (std::ranges::none_of(Types, IsClaimable)) return;
    RecordUnclaimed();
    PlayerData::Instance().Save();
}

void MonthlyCardSystem::CheckNotGetMonthlyReward() {
    auto& unclaimed = PlayerData::Instance().data.monthlyGemNotGet;
    const auto recorded = unclaimed;
    for (const auto& [day, rewards] : recorded) {
        if (day == TodayNumber()) continue;
        MailManager::Instance().SendMail(MailOfDay(day, rewards));
        unclaimed.Remove(day);
    }
    if (unclaimed.Size() == recorded.Size()) return;
    MailManager::Instance().Save();
    PlayerData::Instance().SaveNow();
}

PaidOrder MonthlyCardOrder::Of(MonthlyCardType type) {
    const MonthlyCardRow& row = MonthlyCardSystem::RowOf(type);
    return {.productId = row.paymentId,
            .row = row.id,
            .label = "MonthlyCardID:" + row.paymentId,
            .price = row.costCount,
            .logsPayment = false,
            .productType = row.paymentId};
}

Delivery MonthlyCardOrder::Grant(const PaidOrder& order) {
    const auto type = static_cast<MonthlyCardType>(order.row);
    SocialManager::Instance().LogEvent("Game_MonthlyCard",
                                       type == MonthlyCardType::MonthlyCardNormal ? "normal" : "Senior");
    return Deliver(MonthlyCardSystem::BuyMonthlyCard(type));
}

std::optional<PaidOrder> MonthlyCardOrder::FindByProduct(std::string_view productId) {
    for (const MonthlyCardType type : MonthlyCardSystem::Types) {
        if (MonthlyCardSystem::RowOf(type).paymentId == productId) return Of(type);
    }
    return std::nullopt;
}

void RedDot_MonthlyCard_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("Menu_MonthlyCardIconButton_Node", "", [] {
        return !PlayerData::Instance().data.monthlyCardRead ||
               std::ranges::any_of(MonthlyCardSystem::Types, MonthlyCardSystem::IsClaimable);
    })});
}

void RedDot_MonthlyCard_Root::UpdateMonthlyCardRedDot() {
    Goods::RefreshBadge("Menu_MonthlyCardIconButton_Node");
}
