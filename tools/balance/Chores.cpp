#include "tools/balance/Chores.h"

#include <algorithm>
#include <map>
#include <utility>

#include "battle/modes/dungeon/Dungeon.h"
#include "core/Tools.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/ShopSheets.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "menu/endless/ChallengeExchange.h"
#include "menu/unlocks/LevelUp.h"
#include "meta/board/rules/BoardHero.h"
#include "meta/board/rules/BoardMissions.h"
#include "meta/board/rules/BoardSeason.h"
#include "meta/board/rules/BoardTurn.h"
#include "meta/board/rules/DiceBattle.h"
#include "meta/board/window/ScoreStepBar.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/fund/GrowthFundSystem.h"
#include "meta/events/idle/AFKCalcBonus.h"
#include "meta/events/idle/IdleRewards.h"
#include "meta/events/missions/ActivityChests.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/events/pass/PassRewards.h"
#include "meta/events/sevendays/NoobSevenDaysSystem.h"
#include "meta/events/signin/SignInCalendar.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "meta/heroes/chests/EquipmentLottery.h"
#include "meta/heroes/chests/TrapLottery.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/merge/EquipMerge.h"
#include "meta/heroes/roster/Heroes.h"
#include "meta/heroes/talents/TalentTree.h"
#include "meta/shop/window/ShopRules.h"
#include "online/mail/MailActions.h"
#include "tools/balance/SensiblePlayer.h"
#include "tools/balance/Videos.h"

namespace {

constexpr int SmallChange = 100;  // gems that the player spends even while saving

PlayerDataStruct& Record() {
    return PlayerData::Instance().data;
}

template <class Row>
const std::vector<Row>& Rows() {
    return DataManager::Instance().GetRowDataList<Row>();
}

bool IsNewCard(const ShowRewardData& reward) {
    return reward.rewardType == ShowRewardType::Card &&
           !PlayerData::Instance().HasTrap(DataManager::Instance().GetTrapTypeById(reward.rdKey));
}

/// Some missions only pay after a video, and another one doubles what any of them has paid.
void ClaimMission(DailyMission& mission) {
    DailyMission::Claim claim;
    const auto send = [&] { claim = mission.SendReward(); };
    mission.Group() == MissionGroup::Video ? static_cast<void>(Videos::Watch(send)) : send();
    if (claim.rewards && !claim.chest) Videos::Watch([&] { DailyMission::SendAgain(claim.rewards); });
}

/// Two of the day's missions ask for what is done once and for all. Until then they take the place of others.
void RunErrands() {
    if (!Record().gotoDiscord) DailyMissionManager::ReportCommunityVisit();
    if (!Record().bindingGoogleMission)
        DailyMissionManager::ReportProgress(DailyMissionType::BindingGoogle, 1);
}

void ClaimMissions() {
    while (MissionTaskSystem::Instance().Claim()) {
    }
    if (!Tools::IsUnlockFunction(Feature::DailyMissions)) return;
    RunErrands();
    DailyMissionManager& missions = DailyMissionManager::Instance();
    for (const DailyMissionManager::Missions* list : {&missions.dmList, &missions.weeklyList}) {
        for (const auto& mission : *list) {
            if (mission->IsReportRedDot()) ClaimMission(*mission);
        }
    }
    using enum ActivityChests::Track;
    for (const ActivityChests::Track track : {DailyMission, WeeklyMission, SignIn}) {
        for (int step = 0; step < ActivityChests::StepCount; ++step)
            ActivityChests::Claim(track, step);
    }
}

/// Collects what came in while the player was away. It also pays for the day's first quick collection, which
/// costs almost nothing and which missions ask for.
void CollectIdleRewards() {
    if (!Tools::IsUnlockFunction(Feature::IdleRewards)) return;
    if (AFKCalcBonus::GetAFKTime() >= std::chrono::hours(1)) IdleRewards::Collect();
    if (IdleRewards::GetCurConsumeGem() == IdleRewards::GEM_START_COUNT &&
        PlayerData::Instance().CampareGem(IdleRewards::GEM_START_COUNT))
        IdleRewards::TakeQuickForGems();
}

void ClaimEvents() {
    if (Tools::IsUnlockFunction(Feature::GrowthFund)) GrowthFundSystem::ClaimPage(1);
    if (BattlePassSystem::Instance().IsUnLockPass()) PassRewards::GetAllReward();
    if (!NoobSevenDaysSystem::IsRunning()) return;
    NoobSevenDaysSystem::Instance().CheckAllMissionStates();
    for (const NoobSevenDayMissions& mission : Rows<NoobSevenDayMissions>())
        NoobSevenDaysSystem::Instance().Claim(mission);
    for (const NoobSevenDayStepRewards& step : Rows<NoobSevenDayStepRewards>())
        NoobSevenDaysSystem::Claim(step);
}

/// Plays the board event. Control dice always roll the highest number, because every lap brings a piece of
/// the hero.
void PlayBoard() {
    if (!BoardSeason::IsOpen()) return;
    for (const MonopolyEventMission& mission : Rows<MonopolyEventMission>())
        BoardMissions::Claim(mission.id);
    BoardTurn turn;
    turn.Init();
    const MonopolyPlayerData& token = GetMonopolyPlayerData();
    while (token.diceCount + token.controlDiceCount > 0) {
        token.diceCount > 0 ? turn.Roll() : turn.RollControlled(DieFaces);
        turn.Finish();
    }
    const auto& steps = LoadTemplate("MonopolyEvent").FindInChildren<ScoreStepBar>()->Steps();
    if (std::ranges::any_of(steps, &ScoreStepReward::IsClaimable))
        ScoreSteps::SendAllAcceptAbleRewards(steps);
    BoardHero::UnlockIfComplete();
}

void ClaimStars() {
    for (const CollectStars& milestone : Rows<CollectStars>()) {
        if (const Receipt claimed = CollectStarSystem::ClaimMilestone(milestone))
            Videos::Watch([&] { CollectStarSystem::DoubleMilestone(milestone, claimed); });
    }
    for (const Chapter& chapter : Rows<Chapter>()) {
        const auto openShownChest = [&chapter] {
            const int difficulty = CollectStarSystem::DifficultyToFill(chapter.id);
            return !CollectStarSystem::ClaimChapterChest(chapter.id, difficulty).empty();
        };
        while (openShownChest()) {
        }
    }
    for (const Dungeon dungeon : {Dungeon(GameMode::Gold), Dungeon(GameMode::Card)}) {
        for (int difficulty = 1; difficulty <= dungeon.DifficultyCount(); ++difficulty)
            dungeon.ClaimChest(difficulty);
    }
}

void ClaimDay() {
    SignInCalendar::MatchCycle();
    const int day = SignInCalendar::SignInDay();
    if (SignInCalendar::Claim(day)) Videos::Watch([day] { SignInCalendar::ClaimAgain(day); });
}

void VisitShop() {
    ShopRules::Renew();
    ShopRules::TakeFreeGems(&ShopData::gemRealFreeCount);
    ShopRules::TakeGold(NeededRow<ShopSheet>(ShopRules::FreeGoldRow), &ShopData::goldRealFreeCount);
    for (const int crate : {ShopRules::WoodenCrateRow, ShopRules::GoldenCrateRow}) {
        while (ShopRules::OpenCrate(crate, true)) {
        }
    }
}

/// Takes offers of traps that the player lacks, and of gears when there are few left.
void TakeDailyOffers() {
    constexpr int FewGears = 50;
    int id = ShopRules::FreeOfferRow;
    for (const ShowRewardData& offer : std::vector(Record().shopData.dailyOffersItems)) {
        const auto& row = NeededRow<ShopSheet>(id++);
        const int held = ShopRules::CostOf(row) == Goods::Cost::Gems ? PlayerData::Instance().GetGemCount()
                                                                     : PlayerData::Instance().GetGoldCount();
        const bool isWanted = IsNewCard(offer) ||
                              (offer.rewardType == ShowRewardType::CardGear && Record().cardGear < FewGears);
        if (isWanted && held >= ShopRules::PriceOf(row)) ShopRules::TakeOffer(row.id, offer);
    }
}

/// Is true for copies that a card still needs for its next trait.
bool IsCopyForTrait(const ShowRewardData& reward) {
    if (reward.rewardType != ShowRewardType::Card) return false;
    const PlayerData& player = PlayerData::Instance();
    const TrapType card = DataManager::Instance().GetTrapTypeById(reward.rdKey);
    return !player.IsCardMaxGrade(card) &&
           !player.CampareCardCount(card, CalcUtility::GetCardUpGradeConsume(card));
}

/// Saves the coins for traps that the player lacks, then for copies that bring a trait; only when there are
/// none left are they spent on the rest.
void SpendChallengeCoins() {
    for (const auto isWanted : {&IsNewCard, &IsCopyForTrait}) {
        for (const ChallengeShop& row : Rows<ChallengeShop>()) {
            while (ChallengeExchange::ExchangesLeft(row) > 0 &&
                   isWanted(ChallengeExchange::RewardsOf(row).front())) {
                if (!ChallengeExchange::Exchange(row)) return;
            }
        }
    }
    for (const ChallengeShop& row : Rows<ChallengeShop>()) {
        while (ChallengeExchange::Exchange(row)) {
        }
    }
}

/// Buys heroes once the campaign is won. Returns true while the player has to save for one.
bool SavesForHero(RoleLockType price) {
    if (Campaign::FindNextLevel()) return false;
    for (int kind = 0; kind < Heroes::Count; ++kind) {
        const auto hero = static_cast<RoleType>(kind);
        if (Heroes::LockOf(hero) == price && !PlayerData::Instance().IsUnlockRole(hero) && !Heroes::Buy(hero))
            return true;
    }
    return false;
}

/// Opens chests and buys more with gems: two for cards, then one for equipment.
void OpenChests() {
    constexpr int Ten = 10;
    while (TrapLottery::Buy(Ten, true) || TrapLottery::Buy(1, true)) {
    }
    const bool hasEquipment = Tools::IsUnlockFunction(Feature::Equipment);
    while (hasEquipment && PlayerData::Instance().CampareEquipmentChestTicket(1) &&
           EquipmentLottery::Buy(1, true)) {
    }
    if (SavesForHero(RoleLockType::Gem)) return;
    const ShopData& shop = Record().shopData;
    const bool isEquipmentDue =
        hasEquipment && 2 * shop.equipmentLotteryGemTentimes < shop.cardLotteryGemTentimes;
    isEquipmentDue ? EquipmentLottery::Buy(Ten, false) : TrapLottery::Buy(Ten, false);
}

/// Raises the four best cards, always the one with the lowest level, so that they rise together.
void RaiseCards() {
    constexpr std::size_t Favourites = 4;
    for (const TrapType card : std::vector(Record().cardCollection)) {
        while (CardGrowth::HasStepLeft(card) && CardGrowth::TakeStep(card)) {
        }
    }
    std::vector<TrapType> cards = SensiblePlayer::ChooseLoadout();
    std::erase_if(cards, [](TrapType card) { return TrapUse::Of(card).Damage(1.0f) <= 0.0f; });
    cards.resize(std::min(cards.size(), Favourites));
    while (true) {
        std::erase_if(cards, [](TrapType card) { return !CardGrowth::HasLevelLeft(card); });
        const auto lowest = std::ranges::min_element(
            cards, {}, [](TrapType card) { return PlayerData::Instance().GetTrapLv(card); });
        if (lowest == cards.end() || CardGrowth::LevelUp(*lowest, 1) == 0) return;
    }
}

/// Raises the hero and the skills, but keeps at least half of the gold, and the reserve.
void RaiseHero(RoleType hero, int reserve = 0) {
    const PlayerData& player = PlayerData::Instance();
    const auto isCheap = [reserve](int price) { return price + std::max(price, reserve) <= Record().gold; };
    while (!Heroes::IsAtLevelCap(hero) && isCheap(Heroes::LevelPrice(hero)) && Heroes::Raise(hero)) {
    }
    for (const int id : Heroes::RowOf(hero).SkillList) {
        const auto skill = static_cast<SkillType>(id);
        while (player.GetRoleSkillLv(hero, skill) < Heroes::SkillLevelCap &&
               isCheap(2 * Heroes::SkillPrice(hero, skill)) && Heroes::RaiseSkill(hero, skill)) {
        }
    }
}

/// Raises the hero who fights with the gold that the cards have left, and the others when the next level of a
/// card could still be paid.
void RaiseHeroes() {
    constexpr int LevelOfACard = 50'000;
    const RoleType fighter = PlayerData::Instance().GetCurRoleType();
    RaiseHero(fighter);
    for (int kind = 0; kind < Heroes::Count; ++kind) {
        const auto hero = static_cast<RoleType>(kind);
        if (hero != fighter && PlayerData::Instance().IsUnlockRole(hero)) RaiseHero(hero, LevelOfACard);
    }
}

/// Raises what the main line's mission asks for, where a level costs least.
void WorkOnMission() {
    const auto raiseACard = [] {
        std::vector<TrapType> cards = Record().cardCollection;
        std::erase_if(cards, [](TrapType card) { return !CardGrowth::HasLevelLeft(card); });
        const auto lowest = std::ranges::min_element(
            cards, {}, [](TrapType card) { return PlayerData::Instance().GetTrapLv(card); });
        return lowest != cards.end() && CardGrowth::LevelUp(*lowest, 1) > 0;
    };
    const auto raiseAHero = [] {
        std::map<int, RoleType> offers;
        for (const auto& [hero, data] : Record().roleDatas) {
            if (!Heroes::IsAtLevelCap(hero)) offers[Heroes::LevelPrice(hero)] = hero;
        }
        return !offers.empty() && Heroes::Raise(offers.begin()->second);
    };
    const auto raiseASkill = [] {
        std::map<int, std::pair<RoleType, SkillType>> offers;
        for (const auto& [hero, data] : Record().roleDatas) {
            for (const int id : Heroes::RowOf(hero).SkillList) {
                const auto skill = static_cast<SkillType>(id);
                if (Heroes::IsSkillAffordable(hero, skill))
                    offers[Heroes::SkillPrice(hero, skill)] = {hero, skill};
            }
        }
        return !offers.empty() &&
               Heroes::RaiseSkill(offers.begin()->second.first, offers.begin()->second.second);
    };
    while (const auto task = MissionTaskSystem::Instance().UpdateCurrentMission()) {
        if (task->IsDone()) return;
        const bool isRaised = task->type == MissionTaskDefine::TrapLevel        ? raiseACard()
                              : task->type == MissionTaskDefine::RoleLevel      ? raiseAHero()
                              : task->type == MissionTaskDefine::RoleSkillLevel ? raiseASkill()
                                                                                : false;
        if (!isRaised) return;
    }
}

/// Learns talents from the bottom of the tree up, and pays with gems while they are cheap.
void LearnTalents() {
    const auto canPay = [] {
        return Record().talent > 0 ||
               TalentTree::StudyPrice() <= std::min<std::int64_t>(Record().gem, SmallChange);
    };
    for (const TalentTree::Line& line : TalentTree::Lines()) {
        for (const TalentTree::Row* talent : line.talents) {
            while (canPay() && TalentTree::IsOpen(*talent) && TalentTree::Learn(*talent)) {
            }
        }
    }
}

void Equip() {
    PlayerData& player = PlayerData::Instance();
    EquipMerge::CompoundAll();
    for (const EquipItem& item : std::vector(Record().equipAll)) {
        const EquipItem worn = EquipRules::FindWorn(EquipRules::RowOf(*item).area);
        if (worn && EquipRules::GradeScore(*worn) >= EquipRules::GradeScore(*item)) continue;
        if (worn) EquipRules::Demote(*worn);
        EquipRules::Wear(item);
    }
    for (int area = 1; area <= EquipRules::AreaCount; ++area) {
        const EquipItem worn = EquipRules::FindWorn(area);
        if (worn && EquipRules::IsUpgradable(*worn)) player.Upgrade(*worn);
    }
}

}  // namespace

void Chores::Claim() {
    if (Tools::IsUnlockFunction(Feature::SignIn) && SignInCalendar::IsNewDay()) ClaimDay();
    Videos::TakeOffers();
    LevelUp::Choose(Record().level % 2 == 0 ? LevelUp::Choice::Quality : LevelUp::Choice::Quantity);
    MailActions::ClaimAll();
    ClaimMissions();
    CollectIdleRewards();
    ClaimEvents();
    PlayBoard();
    ClaimStars();
    VisitShop();
}

void Chores::Grow() {
    TakeDailyOffers();
    if (Tools::IsUnlockFunction(Feature::EndlessChallenge)) SpendChallengeCoins();
    OpenChests();
    if (!SavesForHero(RoleLockType::Gold)) {
        if (Tools::IsUnlockFunction(Feature::Equipment)) Equip();
        if (!Campaign::FindNextLevel()) WorkOnMission();
        RaiseCards();
        if (Tools::IsUnlockFunction(Feature::Heroes)) RaiseHeroes();
    }
    if (Tools::IsUnlockFunction(Feature::Talents)) LearnTalents();
    Record().equipTraps = SensiblePlayer::ChooseLoadout();
}
