#include "battle/modes/endless/WishingPoolOffer.h"

#include <algorithm>

#include "battle/modes/endless/ChallengeRun.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"

namespace {

void SpendAtPool(int price, AchievementSystem::BloodStoneSpendType what) {
    GameManager::Instance().bloodStone -= price;
    AchievementSystem::ResourceSpendLogicStruct spent;
    spent.resourceSpendType = AchievementSystem::ResourceSpendType::innerBloodStone;
    spent.bloodStoneSpendType = what;
    spent.innerBloodStoneCount = price;
    AchievementSystem::CheckAchievements(LogicType::resourceSpend, spent);
}

}  // namespace

void WishingPoolOffer::Open() {
    if (!firstFree) priceRWP = CalcUtility::GetChallengeTrapGold(PlainRedrawPrice);
    if (packs.empty()) Offer(WishingPoolCalc::GetFirstRandomCard());
}

void WishingPoolOffer::Offer(const std::vector<CardPack>& drawn) {
    packs.clear();
    for (const CardPack& cards : drawn)
        packs.push_back({cards, false});
}

bool WishingPoolOffer::HasGifts() const {
    return firstFree && !std::ranges::all_of(packs, &Pack::isMark);
}

int WishingPoolOffer::PriceOf(const Pack& pack) const {
    return firstFree ? 0 : pack.cards.count * GameManager::CardPrice(pack.cards.trapType);
}

bool WishingPoolOffer::RefreshWishingPool() {
    ChallengeRun::ReportRedraw("trap", false, "TrapRefreshTimes");
    if (GameManager::Instance().bloodStone < RedrawPrice()) return false;
    if (!firstFree) SpendAtPool(priceRWP, AchievementSystem::BloodStoneSpendType::challengeTrapCardRefresh);
    firstFree = false;
    Offer(WishingPoolCalc::GetRandomCard());
    return true;
}

WishingPoolOffer::Sale WishingPoolOffer::Buy(std::size_t index) {
    if (index >= packs.size() || packs[index].isMark) return Sale::Gone;
    GameManager& game = GameManager::Instance();
    const auto [trap, count] = packs[index].cards;
    const int price = PriceOf(packs[index]);
    if (static_cast<int>(game.challengeCardBag.Size()) >= BagCount() && CardsOf(trap) == 0)
        return Sale::BagFull;
    if (game.bloodStone < price) return Sale::TooDear;

    DTLogEvent::Logendless_challenge_ing(
        DTLogEvent::endless_challenge_ing::trap_buy,
        {std::string(NameOf(trap)), std::to_string(count), std::to_string(price)});
    ChallengeRun::Report("VD_TrapID_" + std::to_string(DataManager::Instance().GetTrapIdByType(trap)) +
                         "_times");
    SpendAtPool(price, AchievementSystem::BloodStoneSpendType::challengeTrapCardBuy);
    packs[index].isMark = true;
    game.PushCardBag(trap, count);
    return Sale::Done;
}

int WishingPoolOffer::BagCount() {
    constexpr int defaultBagCount = 7;
    return std::clamp(defaultBagCount + AllAbility::ChallengeUnlockTrapPos(), defaultBagCount, maxBagCount);
}

int WishingPoolOffer::CardsOf(TrapType trap) {
    const int* cards = GameManager::Instance().challengeCardBag.Find(trap);
    return cards ? *cards : 0;
}

void WishingPoolOffer::Sell(TrapType trap, int count) {
    if (count < 1 || count > CardsOf(trap)) return;
    DTLogEvent::Logendless_challenge_ing(DTLogEvent::endless_challenge_ing::trap_sell,
                                         {std::string(NameOf(trap)), std::to_string(count)});
    GameManager::Instance().SellCardBag(trap, count);
}
