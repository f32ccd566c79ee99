#include "data/save/PlayerDataStruct.h"

#include <algorithm>
#include <set>

#include "core/remote/Version.h"
#include "core/time/DeviceClock.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/FirstRow.h"
#include "engine/base/Numbers.h"

namespace {

constexpr std::initializer_list<TrapType> StartingCards = {TrapType::Dart, TrapType::Push, TrapType::Spike};

}  // namespace

void PlayerDataStruct::SetDefaultValue() {
    isMusicOn = isSoundOn = true;
    level = 1;
    heart = 20;
    chapter = chapterProgress = 101;
    missionProgress = -1;
    cardCollection = equipTraps = StartingCards;
    for (const TrapType trap : cardCollection) {
        cardCount[trap] = 0;
        trapLv[trap] = 1;
        cardQuality[trap] = 0;
    }
    missionTaskId = missionTaskData.MissionTaskShowId = 13001;
    meetUnits = {FirstRow::Unit};
    if (roleDatas.IsEmpty()) roleDatas[RoleType::WastelandMercenary] = {};
    version = GameVersion;
}

void PlayerDataStruct::CountPlayedDay(int day) {
    constexpr std::size_t rememberedDays = 120;  // cards pay for a month, and wrong clocks add others
    const auto place = std::ranges::lower_bound(playedDays, day);
    if (place != playedDays.end() && *place == day) return;
    playedDays.insert(place, day);
    if (playedDays.size() > rememberedDays) playedDays.erase(playedDays.begin());
}

void PlayerDataStruct::SendByLetter(std::vector<ShowRewardData> rewards) {
    constexpr int noDay = 0;  // no real date: every entry but today's becomes a letter
    for (const ShowRewardData& reward : rewards)
        Tools::MergeInto(monthlyGemNotGet[noDay], reward);
}

int PlayerDataStruct::StarCount() const {
    int count = 0;
    for (const auto& [level, stars] : missionStar)
        count += stars;
    return count;
}

namespace {

/// Far beyond every cap, and small enough for all formulas.
constexpr int HighestLevel = 1000;
constexpr int HighestLayer = 100;
constexpr int MostOfACount = 1'000'000'000;
/// Days count from 1970. The limit doesn't ask the clock: one that is wrong must not cost a paid card.
constexpr int FirstDayOf2100 = 47'482;

void KeepLevel(int& level) {
    level = std::clamp(level, 1, HighestLevel);
}

template <class Key>
void KeepBetween(OrderedMap<Key, int>& numbers, int least, int most) {
    for (auto& [key, number] : numbers)
        number = std::clamp(number, least, most);
}

bool IsCard(TrapType trap) {
    return trap >= TrapType::Dart && trap < TrapType::Count;
}

/// Keeps the first of each, in order.
void KeepKnownCards(std::vector<TrapType>& traps, auto isKnown) {
    std::set<TrapType> seen;
    std::erase_if(traps, [&](TrapType trap) { return !isKnown(trap) || !seen.insert(trap).second; });
}

void NotNegative(auto&... amounts) {
    ((amounts = std::max(amounts, std::remove_reference_t<decltype(amounts)>{0})), ...);
}

template <class Key>
void NoneNegative(OrderedMap<Key, int>& amounts) {
    for (auto& [key, amount] : amounts)
        NotNegative(amount);
}

void RepairCards(PlayerDataStruct& data) {
    KeepKnownCards(data.cardCollection, IsCard);
    if (data.cardCollection.empty()) data.cardCollection = StartingCards;
    KeepKnownCards(data.equipTraps, [&](TrapType trap) {
        return std::ranges::find(data.cardCollection, trap) != data.cardCollection.end();
    });
    for (const TrapType trap : data.cardCollection) {
        KeepLevel(data.trapLv[trap]);
        data.cardCount[trap];
    }
    NoneNegative(data.cardCount);
    KeepBetween(data.cardQuality, 0, 4);
    KeepBetween(data.cardLayer, -1, HighestLayer);
    if (data.cardGear < -1) data.cardGear = 0;  // -1 would have the cards converted once more
}

void RepairHeroes(PlayerDataStruct& data) {
    std::vector<RoleType> owned;
    for (int role = 0; role < RoleTypeCount; ++role) {
        RoleData* const hero = data.roleDatas.Find(static_cast<RoleType>(role));
        if (!hero) continue;
        hero->id = static_cast<RoleType>(role);
        owned.push_back(hero->id);
        KeepLevel(hero->Lv);
        KeepBetween(hero->skillLv, 1, HighestLevel);
    }
    if (owned.empty()) {
        owned.push_back(RoleType::WastelandMercenary);
        data.roleDatas[owned.front()] = {};
    }
    if (std::ranges::find(owned, data.curUsedRole) == owned.end()) data.curUsedRole = owned.front();
}

void RepairItems(PlayerDataStruct& data) {
    for (std::vector<EquipItem>* const items : {&data.equipAll, &data.equipAside}) {
        std::erase_if(*items,
                      [](const EquipItem& item) { return !item || item->Id < 0 || item->Id > MostOfACount; });
        for (const EquipItem& item : *items) {
            item->Quality = std::clamp(item->Quality, QualityState::Gray, QualityState::Golden);
            item->Star = std::clamp(item->Star, 0, 4);
            item->Level = std::clamp(item->Level, 1, PlayerData::GetMaxLevel(*item));
        }
    }
    data.RebuildEquip();
}

void RepairProgress(PlayerDataStruct& data) {
    constexpr int mostStars = 3, lastPiggyBank = 2;
    constexpr double dayMilliseconds = 86'400'000.0;
    KeepLevel(data.level);
    // Who has won a level before there were lessons needs neither of the two that lead into the first one.
    if (!data.hasGuide && data.missionProgress > 0) data.hasGuide = data.hasCardGuide = true;
    for (OrderedMap<int, int>* stars : {&data.missionStar, &data.goldModeStar, &data.cardModeStar})
        KeepBetween(*stars, 0, mostStars);
    data.dayKillCount = std::clamp<std::int64_t>(data.dayKillCount, 0, MostOfACount);
    data.piggyBankStep = std::clamp(data.piggyBankStep, 0, lastPiggyBank);
    for (std::vector<int>* const days : {&data.settledDays, &data.playedDays})
        std::erase_if(*days, [](int day) { return day < 0 || day > MostOfACount; });
    if (data.playedDays.empty()) data.playedDays = data.settledDays;  // an older save
    if (data.firstDay > FirstDayOf2100) data.firstDay = -1;
    const double now = DeviceClock::UtcMilliseconds();
    const bool isDayLost = data.lastDayTime == 0 && data.loginDayCount > 0;
    if (isDayLost || data.lastDayTime > FirstDayOf2100)
        data.lastDayTime = Truncate64(now / dayMilliseconds) - 1;
    if (static_cast<double>(data.powerTime) > now + dayMilliseconds)
        data.powerTime = Truncate64(now);  // else no stamina until then
}

/// An older save knows only when a card ends, and `begun`: the latest days on which somebody came.
void CountDays(MonthlyCard& card, int lastDay, const std::vector<int>& begun) {
    const int end = card.daysFromcheckStartDay;
    for (const int day : begun)
        if (day <= end) lastDay = std::max(lastDay, day);  // it may have been saved with the clock behind
    const int left = std::max(end - lastDay, 0);
    if (card.purchases.empty()) {
        for (int last = end; last > lastDay; last -= MonthlyCard::DaysOfAPurchase)
            card.purchases.push_back(std::to_string(last));
    }
    for (int day = std::min(end, lastDay); card.DaysLeft() > left; --day)
        card.days[day] = begun.empty() || day < begun.front() || std::ranges::binary_search(begun, day);
}

void RepairMonthlyCard(MonthlyCard& card, int lastDay, const std::vector<int>& begun) {
    constexpr std::size_t mostPurchases = 500;  // forty years
    constexpr int mostOfADay = 10'000;
    card.purchases.resize(std::min(card.purchases.size(), mostPurchases));
    MonthlyCardBonusValue& daily = card._monthlyCardBonusValue;
    for (int* const amount : {&daily.dailyGemCount, &daily.dailyVideoTicketCount})
        *amount = std::clamp(*amount, 0, mostOfADay);
    int& end = card.daysFromcheckStartDay;
    if (end < 0 || end > FirstDayOf2100) end = 0;
    if (card.days.IsEmpty()) CountDays(card, lastDay, begun);
    card.GoOnAfter(lastDay);
}

void RepairPurchases(PlayerDataStruct& data) {
    KeepBetween(data.flashSaleData.buyPairs, 0, MostOfACount);
    for (auto& [season, pass] : data.battlePassData.passData) {
        pass.paidLevels = std::clamp(pass.paidLevels, 0, HighestLevel);
        NotNegative(pass.totalExp, pass.freeGetProgress, pass.payGetProgress, pass.extraGoldProgress);
    }
    for (auto& [period, gifts] : data.periodicGiftPackDic) {
        for (auto& [place, gift] : gifts.periodicGiftSignInDic)
            gift.purchaseCount = std::clamp(gift.purchaseCount, 0, MostOfACount);
    }
    for (MonthlyCard* card : {&data.monthlyCardNormal, &data.monthlyCardSenior})
        RepairMonthlyCard(*card, static_cast<int>(data.lastDayTime), data.settledDays);
}

}  // namespace

void PlayerDataStruct::Repair() {
    NotNegative(videoCount, levelPoint, chestExp, exp, gold, challengeCoin, gem, talent, talentCost, power,
                powerTime, lastDayTime, goldModeTicket, cardModeTicket, videoTicketCount, piggyBankCount,
                shopData.equipmentChestTicket);
    history.Repair();
    RepairProgress(*this);
    NoneNegative(blueprint);
    NoneNegative(compoundMar);
    NoneNegative(chestKeyDict);
    if (talentStudy.size() > TalentTypeCount) talentStudy.resize(TalentTypeCount);
    for (int& learned : talentStudy)
        learned = std::clamp(learned, 0, HighestLevel);
    KeepBetween(talentAside, 0, HighestLevel);
    RepairCards(*this);
    RepairHeroes(*this);
    RepairItems(*this);
    RepairPurchases(*this);
}

void PlayerDataStruct::RebuildEquip() {
    curEquip.Clear();
    for (const EquipItem& item : equipAll) {
        if (item->apparel != ApparelState::Equipped) continue;
        EquipItem& worn = curEquip[item->Id];
        if (worn)
            item->apparel = ApparelState::NotEquipped;  // one of a kind
        else
            worn = item;
    }
}
