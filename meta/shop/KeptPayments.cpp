#include "meta/shop/KeptPayments.h"

#include <algorithm>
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

/// Has what a card pays for some days come by letter, which lives for a month: more would be gone by now.
void Owe(PlayerDataStruct& kept, int days, const MonthlyCardBonusValue& daily) {
    days = std::min(days, MonthlyCard::DaysOfAPurchase);
    kept.SendByLetter(
        MonthlyCardSystem::GemsAndTickets(days * daily.dailyGemCount, days * daily.dailyVideoTicketCount));
}

/// Adds the other card's purchases, and its days before today as unpaid: this purse got nothing for them.
/// Returns whether any purchase is new.
bool Unite(MonthlyCard& card, const MonthlyCard& other, int today) {
    // What is left begins no sooner than in either game, although the clock may be behind just now.
    const int firstLeft = std::max(card.FirstLeft(), other.FirstLeft());
    bool isAnyNew = false;
    for (const std::string& purchase : other.purchases) {
        if (std::ranges::count(card.purchases, purchase) > 0) continue;
        card.purchases.push_back(purchase);
        card._monthlyCardBonusValue = other._monthlyCardBonusValue;
        isAnyNew = true;
    }
    for (const auto& [day, isPaid] : other.days)
        if (day < today) card.UseUp(day);
    card.daysFromcheckStartDay = std::max(card.daysFromcheckStartDay, firstLeft + card.DaysLeft() - 1);
    card.GoOnAfter(today - 1);
    return isAnyNew;
}

/// Puts the cards of both games together. For each day on which the player came to either game, the card pays
/// into the kept purse: by letter, where it hasn't yet. Today it pays as usual.
bool TakeCard(PlayerDataStruct& kept, const PlayerDataStruct& replaced, MonthlyCard PlayerDataStruct::*which,
              bool PlayerDataStruct::*isDayTaken) {
    const int lastDay = static_cast<int>(kept.lastDayTime);
    const int today = std::max(static_cast<int>(SeasonCalendar::Today()), lastDay);
    MonthlyCard &card = kept.*which, other = replaced.*which;
    card.PassTo(today);
    other.PassTo(today);
    other.days.Remove(today);  // it still pays here
    // A last day that is unpaid here comes by letter. Until today begins, it could be claimed, too.
    if (lastDay < today && !card.HasPaid(lastDay)) kept.*isDayTaken = true;
    const bool isAnyNew = Unite(card, other, today);

    const auto hasCome = [&](int day) {  // the played days of both games are together by now
        return other.HasPaid(day) || std::ranges::binary_search(kept.playedDays, day);
    };
    int owed = 0;
    for (auto& [day, isPaid] : card.days)
        if (day < today) owed += Take(isPaid, hasCome(day));
    Owe(kept, owed, card._monthlyCardBonusValue);
    if (lastDay == today && !card.BeginDay(today)) kept.*isDayTaken = false;
    return isAnyNew || owed > 0;
}

bool TakeCards(PlayerDataStruct& kept, const PlayerDataStruct& replaced) {
    using Game = PlayerDataStruct;
    const bool isNew = TakeCard(kept, replaced, &Game::monthlyCardNormal, &Game::normalCardDayGet);
    return TakeCard(kept, replaced, &Game::monthlyCardSenior, &Game::seniorCardDayGet) || isNew;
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
    for (const int day : replaced.playedDays)
        kept.CountPlayedDay(day);
    for (const auto take : {TakeHeroes, TakeFunds, TakeNewcomerPacks, TakePasses, TakeCards})
        isAnyNew |= take(kept, replaced);
    // A card may pay from today on. A day that is still to begin records its rewards itself.
    if (!player.IsDayToSettle()) MonthlyCardSystem::Instance().CheckTodayMonthlyCard();
    return isAnyNew;
}
