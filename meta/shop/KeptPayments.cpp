#include "meta/shop/KeptPayments.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/PackSheets.h"
#include "engine/base/Numbers.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/heroes/roster/Heroes.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "meta/shop/offers/PackOffer.h"
#include "services/localserver/SeasonCalendar.h"

namespace {

bool IsSoldForMoney(RoleType hero) {
    const PackSheet* const pack = DataManager::Instance().GetData<PackSheet>(PackOffer::RolePack);
    return Heroes::LockOf(hero) == RoleLockType::PayMent ||
           (pack && Truncate(pack->arg1) == Heroes::RowOf(hero).id);
}

bool TakeHeroes(PlayerDataStruct& kept, const PlayerDataStruct& replaced) {
    bool isAnyNew = false;
    for (const auto& [hero, record] : replaced.roleDatas) {
        if (kept.roleDatas.Has(hero) || !IsSoldForMoney(hero)) continue;
        kept.roleDatas[hero].id = hero;
        isAnyNew = true;
    }
    return isAnyNew;
}

/// Sets what was paid for, and returns whether that is new.
bool Take(bool& kept, bool isPaid) {
    return isPaid && !std::exchange(kept, true);
}

bool TakeFunds(PlayerDataStruct& kept, const PlayerDataStruct& replaced) {
    bool isAnyNew = false;
    for (const auto& [page, fund] : replaced.growthFundData.growthdata) {
        GrowthFundPageData& here = kept.growthFundData.growthdata[page];
        isAnyNew |= Take(here.gf2_pay, fund.gf2_pay);
        isAnyNew |= Take(here.gf3_pay, fund.gf3_pay);
    }
    return isAnyNew;
}

bool TakeNewcomerPacks(PlayerDataStruct& kept, const PlayerDataStruct& replaced) {
    bool isAnyNew = false;
    for (const auto& [pack, isBought] : replaced.newbieUnlock) {
        if (kept.newbieUnlock.Has(pack)) continue;
        kept.newbieUnlock[pack] = isBought;
        kept.newbieDic[pack] = {};
        isAnyNew = true;
    }
    return isAnyNew;
}

/// The pass may have been bought in both games, once with levels and once without.
bool TakePass(PlayerDataStruct& kept, int season, int paidLevels) {
    BattlePassSeasonData& here = kept.battlePassData.passData[season];
    here.season = season;
    const int had = here.isPayPass ? here.paidLevels : 0;
    const bool isNew = Take(here.isPayPass, true);
    here.paidLevels = std::max(had, paidLevels);
    for (int level = had; level < here.paidLevels; ++level) {
        const int reached = BattlePassSystem::CalcRealLevel(here.totalExp, season).realLevel;
        here.totalExp += BattlePassSystem::GetExpOfLevel(reached + 1);
    }
    return isNew || here.paidLevels > had;
}

/// Takes those of other seasons, too: while the clock is wrong, it isn't the right one that runs.
bool TakePasses(PlayerDataStruct& kept, const PlayerDataStruct& replaced) {
    const BattlePassSystem& system = BattlePassSystem::Instance();
    const int shift = system.RunningSeasonOf(kept) - system.RunningSeasonOf(replaced);
    bool isAnyNew = false;
    for (const auto& [season, paid] : replaced.battlePassData.passData)
        isAnyNew |= paid.isPayPass && season + shift > 0 && TakePass(kept, season + shift, paid.paidLevels);
    return isAnyNew;
}

// ---- Monthly cards

constexpr int DaysOfACard = MonthlyCardSystem::monthlyCardDays;

/// Returns how many days the card is active, today included.
int DaysFrom(int today, const MonthlyCard& card) {
    const int byDate = card.daysFromcheckStartDay - today;
    return std::max((card.daysLeft < 0 ? byDate : std::min(byDate, card.daysLeft)) + 1, 0);
}

/// Older versions lose the names of a card's purchases, but not the day on which it ends.
bool IsSameWithoutNames(const MonthlyCard& one, const MonthlyCard& other) {
    return (one.purchases.empty() || other.purchases.empty()) &&
           one.daysFromcheckStartDay == other.daysFromcheckStartDay;
}

/// Adds the days of purchases which only the replaced game has. The latest ones are used last.
bool TakeDays(MonthlyCard& kept, const MonthlyCard& replaced, int keptDay, int today) {
    if (IsSameWithoutNames(kept, replaced)) {
        if (kept.purchases.empty()) kept.purchases = replaced.purchases;
        return false;
    }
    const auto isKnown = [&](const std::string& purchase) {
        return std::ranges::count(kept.purchases, purchase) > 0;
    };
    if (!replaced.purchases.empty() && std::ranges::all_of(replaced.purchases, isKnown)) return false;
    int left = DaysFrom(today, replaced), missing = 0;
    const int unnamed = DaysFrom(today, kept) - DaysOfACard * static_cast<int>(kept.purchases.size());
    std::vector<std::string> purchases = kept.purchases;
    for (const std::string& purchase : replaced.purchases | std::views::reverse) {
        const int days = std::min(left, DaysOfACard);
        left -= days;
        if (days == 0 || isKnown(purchase)) continue;
        purchases.insert(purchases.begin() + std::ssize(kept.purchases), purchase);
        missing += days;
    }
    missing += std::max(left - std::max(unnamed, 0), 0);  // bought before purchases had names
    // Each game knows the purchases in an order of its own, so their days are a guess. None of the games
    // loses any.
    missing = std::max(missing, DaysFrom(today, replaced) - DaysFrom(today, kept));
    if (missing == 0) {
        // Both are over, unless the clock is ahead: then the later one goes on when it comes right.
        const bool isOver = DaysFrom(today, kept) == 0;
        if (isOver && replaced.daysFromcheckStartDay > kept.daysFromcheckStartDay) kept = replaced;
        return false;
    }
    kept.purchases = std::move(purchases);
    kept._monthlyCardBonusValue = replaced._monthlyCardBonusValue;
    const int before = std::max(kept.daysFromcheckStartDay, today - 1);
    const int end = before + missing;
    // The clock may be wrong just now: a card keeps whatever it had by the right date, too.
    kept.daysFromcheckStartDay = std::max(end, replaced.daysFromcheckStartDay);
    if (kept.daysLeft >= 0)
        kept.daysLeft = std::max(kept.daysLeft + end - std::max(before, keptDay), replaced.daysLeft);
    return true;
}

bool TakeCards(PlayerDataStruct& kept, const PlayerDataStruct& replaced) {
    const int today =
        static_cast<int>(SeasonCalendar::Today());  // a game may come from a clock that is ahead
    const int keptDay = std::min(static_cast<int>(kept.lastDayTime), today);
    const bool isNew = TakeDays(kept.monthlyCardNormal, replaced.monthlyCardNormal, keptDay, today);
    return TakeDays(kept.monthlyCardSenior, replaced.monthlyCardSenior, keptDay, today) || isNew;
}

/// Returns whether the same card pays both games on that day.
bool IsShared(const MonthlyCard& kept, const MonthlyCard& replaced, int day) {
    const auto same = std::ranges::find_first_of(replaced.purchases, kept.purchases);
    return (same != replaced.purchases.end() || IsSameWithoutNames(kept, replaced)) &&
           day <= kept.daysFromcheckStartDay;
}

std::vector<ShowRewardData> DailyRewards(std::initializer_list<const MonthlyCard*> cards) {
    int gems = 0, tickets = 0;
    for (const MonthlyCard* const card : cards) {
        gems += card->_monthlyCardBonusValue.dailyGemCount;
        tickets += card->_monthlyCardBonusValue.dailyVideoTicketCount;
    }
    return MonthlyCardSystem::GemsAndTickets(gems, tickets);
}

/// Returns whether that day's rewards are the card's, alone or with those of the other one. When it was
/// renewed with other amounts since, only its dates can tell.
bool HasPart(const MonthlyCard& card, const MonthlyCard& other, int day,
             const std::vector<ShowRewardData>& rewards) {
    if (rewards == DailyRewards({&other})) return false;
    if (rewards == DailyRewards({&card}) || rewards == DailyRewards({&card, &other})) return true;
    const int end = card.daysFromcheckStartDay;
    return day <= end && day > end - DaysOfACard * std::max(static_cast<int>(card.purchases.size()), 1);
}

/// Returns what the kept game lacks of a day's rewards, which are those of one card or of both. When it has
/// that day itself, or has taken it over before, it only lacks those of a card that it hadn't.
std::vector<ShowRewardData> FindMissing(const PlayerDataStruct& kept, const PlayerDataStruct& replaced,
                                        int day, const std::vector<ShowRewardData>& rewards) {
    const auto isOfDay = [day](const auto& letter) { return letter.second.day == day; };
    if (std::ranges::count(kept.settledDays, day) == 0 && !kept.monthlyGemNotGet.Has(day) &&
        std::ranges::none_of(kept.cardLetters, isOfDay))
        return rewards;
    const MonthlyCard &normal = replaced.monthlyCardNormal, &senior = replaced.monthlyCardSenior;
    const bool isNormalIn = HasPart(normal, senior, day, rewards);
    const bool isSeniorIn = HasPart(senior, normal, day, rewards);
    const bool hasNormal = isNormalIn && IsShared(kept.monthlyCardNormal, normal, day);
    const bool hasSenior = isSeniorIn && IsShared(kept.monthlyCardSenior, senior, day);
    if (!hasNormal && !hasSenior) return rewards;
    if (isNormalIn && !hasNormal) return DailyRewards({&normal});
    if (isSeniorIn && !hasSenior) return DailyRewards({&senior});
    return {};
}

/// Takes what the kept game lacks of the letters, and of the last day, which has no letter yet. Those that
/// are too old count for nothing, unless the clock is ahead just now.
bool TakeLetters(PlayerDataStruct& kept, const PlayerDataStruct& replaced) {
    bool isAnyNew = false;
    const std::int64_t today = SeasonCalendar::Today();
    for (const auto& [day, recorded] : replaced.monthlyGemNotGet) {
        if (day >= today || kept.monthlyGemNotGet.Has(day)) continue;
        const std::vector<ShowRewardData> missing = FindMissing(kept, replaced, day, recorded);
        if (missing.empty()) continue;
        kept.monthlyGemNotGet[day] = missing;
        isAnyNew |= day + DaysOfACard > today;
    }
    for (const auto& [mail, letter] : replaced.cardLetters) {
        if (kept.cardLetters.Has(mail)) continue;
        const std::vector<ShowRewardData> missing = FindMissing(kept, replaced, letter.day, letter.rewards);
        if (missing.empty()) continue;
        kept.cardLetters[mail] = {letter.day, missing};
        isAnyNew |= letter.day + DaysOfACard > today;
    }
    return isAnyNew;
}

}  // namespace

bool KeptPayments::TakeOver(PlayerDataStruct replaced) {
    PlayerData& player = PlayerData::Instance();
    // A game that was saved while its clock was behind counts its seasons from too early a day.
    std::swap(player.data, replaced);
    player.FollowClock();
    std::swap(player.data, replaced);
    player.FollowClock();

    PlayerDataStruct& kept = player.data;
    bool isAnyNew = Take(kept.isBuyVideoBuffPack, replaced.isBuyVideoBuffPack);
    for (const auto take : {TakeHeroes, TakeFunds, TakeNewcomerPacks, TakePasses, TakeLetters, TakeCards})
        isAnyNew |= take(kept, replaced);
    return isAnyNew;
}
