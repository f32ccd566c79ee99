#include "meta/shop/monthly/MonthlyCardSystem.h"

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Tools.h"
#include "core/remote/Version.h"
#include "data/rewards/Deal.h"
#include "data/rewards/RewardDraws.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/Network.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "engine/system/Languages.h"
#include "meta/shop/goods/Goods.h"
#include "online/mail/MailManager.h"
#include "services/facade/SocialManager.h"
#include "services/store/PaidOrder.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr std::int64_t DayMilliseconds = 86'400'000;

/// The cards go by the settled day, not by the clock, which may have gone on to the next or have been turned.
int Today() {
    return static_cast<int>(PlayerData::Instance().data.lastDayTime);
}

/// While the clock is behind, the dates that have begun tell how late it is.
int LatestDay() {
    const std::vector<int>& begun = PlayerData::Instance().data.settledDays;
    return begun.empty() ? Today() : std::max(Today(), begun.back());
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
        unclaimed[Today()] = MonthlyCardSystem::GemsAndTickets(gems, tickets);
    else
        unclaimed.Remove(Today());
    RedDot_MonthlyCard_Root::UpdateMonthlyCardRedDot();
}

/// A mail's name is also its date. The zero in front keeps the date, but no other mail has such a name.
/// Several letters are sent in one millisecond. One of a date ahead must outlive the clock's way back there.
std::string NameLetter(int day) {
    std::int64_t moment = std::max(Tools::GetTimestamp(), day * DayMilliseconds);
    const auto name = [&] { return "0" + std::to_string(moment); };
    while (PlayerData::Instance().data.cardLetters.Has(name()))
        ++moment;
    return name();
}

MailConfig MailOf(const std::string& id, const CardLetter& letter) {
    MailConfig mail;
    mail.id = id;
    mail.isOfCard = true;
    mail.isReceived = mail.isDelete = letter.isClaimed;  // on another device, or the box would have it
    mail.version = std::strtof(std::string(GameVersion).c_str(), nullptr);
    mail.language = MailManager::LanguageCodeList.front();
    mail.device = "Android";
    for (const std::string_view code : MailManager::LanguageCodeList)
        mail.titles.push_back(Languages::TranslateTo(code, "Common_MonthlyCardReward"));
    mail.messages.resize(mail.titles.size());
    mail.day = MonthlyCardSystem::monthlyCardDays;
    mail.items = letter.rewards;
    return mail;
}

/// Letters that wait get today's date when their own one is wrong.
void RedateLetters() {
    auto& letters = PlayerData::Instance().data.cardLetters;
    for (const auto& [id, letter] : OrderedMap(letters)) {
        if (letter.isClaimed || !letter.isDateWrong) continue;
        letters[NameLetter(Today())] = {letter.rewards};
        letters.Remove(id);
    }
}

/// The box stays with the device, the letters with the game: they are gems that were paid for.
void PutLettersIntoTheBox() {
    MailManager& box = MailManager::Instance();
    const auto& letters = PlayerData::Instance().data.cardLetters;
    std::erase_if(box.data.mailDatas, [&](const MailConfig& mail) {
        const CardLetter* const letter = letters.Find(mail.id);
        return mail.isOfCard &&
               (!letter || letter->isClaimed != mail.isReceived || letter->rewards != mail.items);
    });
    for (const auto& [id, letter] : letters) {
        if (!box.FindMail(id)) box.SendMail(MailOf(id, letter));
    }
    box.Save();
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
    const MonthlyCard& card = SavedCard(type);
    return std::min(card.daysFromcheckStartDay - Today(), card.DaysLeft());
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
                           card.GiveBackFrom(Today());  // the clock may have been ahead for a moment
                           card.purchases.push_back(PlayerData::Instance().data.history.NameOfLastDeed());
                           // It begins today, or tomorrow when today counts as claimed.
                           card.GoOnAfter(LatestDay() - days);
                           if (days > 0) card.BeginDay(Today());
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
    const bool isTodayOpen = std::ranges::any_of(Types, IsClaimable);
    PlayerDataStruct& save = PlayerData::Instance().data;
    const auto recorded = save.monthlyGemNotGet;
    for (const auto& [day, rewards] : recorded) {
        if (day == Today() && isTodayOpen) continue;
        save.cardLetters[NameLetter(day)] = {rewards};
        save.monthlyGemNotGet.Remove(day);
    }
    if (isTodayOpen) RecordUnclaimed();
    RedateLetters();
    PutLettersIntoTheBox();
    if (save.monthlyGemNotGet == recorded) return;
    PlayerData::Instance().SaveNow();
    static_cast<void>(Network::Save());  // a game that takes the copy's place takes over what it owes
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
