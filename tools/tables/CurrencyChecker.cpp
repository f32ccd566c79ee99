/*
 * Checks that the tables both give and use each currency. The Collect methods first add up what
 * the player can get without money in `given`, under the kind of reward and, where a kind has
 * several variants, its key. Chests are followed into the reward rows that they contain. The Check
 * methods then compare these amounts with what the tables spend, and write a line into `faults`
 * for each gap. They depend on complete amounts, so all collecting has to come first.
 */
#include "tools/tables/CurrencyChecker.h"

#include <algorithm>
#include <array>

#include "battle/modes/rules/MissionMode.h"
#include "data/tables/CardSheets.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/EventSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/ModeSheets.h"
#include "data/tables/ProfileSheets.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TalentSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "meta/events/missions/ActivityChests.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/shop/goods/Goods.h"

namespace {

using Kind = ShowRewardType;

constexpr int BlueprintBeforeFirst = 54, Areas = 6;
// Pairs of a key's id and the id of the chest that it opens.
constexpr auto ChestsOfKeys = std::to_array<std::pair<int, int>>({{51, 11542}, {52, 11543}, {53, 11544}});
/// The chests that the shop opens itself: with keys, as guaranteed ones, for videos, and as daily offers.
constexpr auto ChestsOfShop =
    std::to_array({11542, 11543, 11544, 11551, 11552, 11604, 11562, 11563, 11564, 11565, 11566});

// Takes the column as a template argument, so each use is a plain function that fits the pointer
// in Currency. A single row above zero is enough.
template <class Row, auto Amount>
bool AnyRowHas(const TBDataManager& tables) {
    return std::ranges::any_of(tables.GetList<Row>(), [](const Row& row) { return row.*Amount > 0; });
}

// A track has chests when at least one of its rows names a reward type.
template <ActivityChests::Track Track>
bool HasChests(const TBDataManager& tables) {
    return std::ranges::any_of(tables.GetList<ActivityReward>(), [](const ActivityReward& row) {
        return row.activityType == static_cast<int>(Track) && !row.rdType.empty();
    });
}

struct Currency {
    Kind type;
    bool (*isUsed)(const TBDataManager&);  // null when no table decides whether it is used
};

/// All currencies but keys, blueprints and cards, which have several kinds each. Dungeon tickets and merge
/// stones are missing because only code gives and takes them.
constexpr auto Currencies = std::to_array<Currency>({
    {Kind::Gold, AnyRowHas<UpgradeConsume, &UpgradeConsume::costGold>},
    {Kind::Gem, nullptr},
    {Kind::Power, nullptr},
    {Kind::TalentSP, AnyRowHas<TabulonGenerated::Talent, &TabulonGenerated::Talent::levelLimit>},
    {Kind::PassExp, AnyRowHas<BattlePass, &BattlePass::exp>},
    {Kind::AccountExp, AnyRowHas<PlayerLevel, &PlayerLevel::talentPointBonus>},
    {Kind::ChallengeCoin, AnyRowHas<ChallengeShop, &ChallengeShop::costCount>},
    {Kind::EquipmentChestJYB, AnyRowHas<Equipment, &Equipment::weight>},
    {Kind::DailyScore, HasChests<ActivityChests::Track::DailyMission>},
    {Kind::WeekScore, HasChests<ActivityChests::Track::WeeklyMission>},
    {Kind::CardGear, AnyRowHas<UpgradeConsume, &UpgradeConsume::costGear>},
    {Kind::VideoTicket, nullptr},
    {Kind::MonopolyDice, AnyRowHas<MonopolyCellReward, &MonopolyCellReward::group>},
    {Kind::MonopolyControlDice, AnyRowHas<MonopolyCellReward, &MonopolyCellReward::group>},
    {Kind::MonopolyScore, nullptr},
    {Kind::MonopolyRoleClip, nullptr},
    {Kind::NoobSevenDaysVitality, AnyRowHas<NoobSevenDayStepRewards, &NoobSevenDayStepRewards::vitalityNeed>},
});

}  // namespace

std::vector<std::string> CurrencyChecker::Check() {
    CollectFromBattles();
    CollectFromMissions();
    CollectFromEvents();
    CollectFromShops();
    CheckCurrencies();
    CheckKeys();
    CheckBlueprints();
    CheckCards();
    CheckVitality();
    // `faults` is a member, so a plain return would copy it.
    return std::move(faults);
}

// ---- What the player gets without money. Achievements don't count, because the content can switch them off.

template <class Row>
void CurrencyChecker::AddListsOf(const Row& row) {
    AddAll(RewardsOfColumns(row.rdTypeList, row.rdValueKey, row.rdValueList));
}

void CurrencyChecker::CollectFromBattles() {
    for (const Levels& level : tables.GetList<Levels>()) {
        // These two columns hold ids of reward rows, while the ones below hold plain amounts of
        // gold and gems.
        AddDraw(level.firstRewards3);
        AddDraw(level.ThreeStarRewards);
        AddAll({{Kind::Gold, 0, level.victoryReward}, {Kind::Gem, 0, level.ThreeStarRewards1}});
        // A text that can't be read as a reward counts as a default one, so it doesn't stop the
        // check.
        for (const std::string& text : {level.ClearanceRewards2, level.victoryReward2})
            Add(ReadReward(text).value_or(ShowRewardData{}));
    }
    // Unlike in Levels, ThreeStarRewards is the id of a chest here, not of a reward row.
    for (const GoldModeLevels& level : tables.GetList<GoldModeLevels>())
        Add({Kind::Chest, level.ThreeStarRewards, 1});
    for (const CardModeLevels& level : tables.GetList<CardModeLevels>()) {
        Add({Kind::Chest, level.ThreeStarRewards, 1});
        AddDraw(level.ex_swapReward);
        AddDraw(level.ex_BossReward);
    }
    for (const TrialChest& chest : tables.GetList<TrialChest>()) {
        Add({Kind::ChallengeCoin, 0, chest.ChallengeCoin});
        // The table stores these row ids as floats, so they are cut to whole numbers before the
        // lookup.
        for (const float row : {chest.reward1, chest.reward2, chest.reward3, chest.reward4})
            AddDraw(Truncate(row));
    }
    for (const PlayerLevel& level : tables.GetList<PlayerLevel>())
        AddAll({{Kind::Gem, 0, level.diamondBonus}, {Kind::TalentSP, 0, level.talentPointBonus}});
}

void CurrencyChecker::CollectFromMissions() {
    for (const DailyTasks& task : tables.GetList<DailyTasks>()) {
        // Missions of the pass are only for players who bought it.
        if (static_cast<MissionGroup>(task.missionGroup) == MissionGroup::Pass) continue;
        // This table keeps its keys in rdKeyList and its amounts in rdValueKey. AddListsOf would
        // take rdValueKey for the keys, so it can't be used here.
        AddAll(RewardsOfColumns(task.rdTypeList, task.rdKeyList, task.rdValueKey));
        Add({Kind::PassExp, 0, task.passExp});
    }
    for (const ActivityReward& track : tables.GetList<ActivityReward>()) {
        for (const auto& chest :
             ActivityChests::ParseRewards(track.rdType, track.rdKeyList, track.rdQuantity))
            AddAll(chest);
    }
    for (const MissionTasks& task : tables.GetList<MissionTasks>())
        AddAll({{Kind::Chest, task.rewardChestId, 1}, {Kind::ChestKey, task.chestKey, 1}});
    for (const MonopolyEventMission& mission : tables.GetList<MonopolyEventMission>())
        Add({Kind::MonopolyDice, 0, mission.rewardNum});
    for (const NoobSevenDayMissions& mission : tables.GetList<NoobSevenDayMissions>())
        AddListsOf(mission);
    for (const NoobSevenDayStepRewards& step : tables.GetList<NoobSevenDayStepRewards>())
        AddListsOf(step);
}

void CurrencyChecker::CollectFromEvents() {
    for (const SignIn& day : tables.GetList<SignIn>())
        AddListsOf(day);
    for (const MonopolyCellReward& cells : tables.GetList<MonopolyCellReward>())
        AddListsOf(cells);
    for (const AFKGains& tier : tables.GetList<AFKGains>()) {
        AddListsOf(tier);
        Add({Kind::AccountExp, 0, tier.XP});
    }
    for (const CollectStars& milestone : tables.GetList<CollectStars>())
        AddAll({{Kind::Chest, milestone.chest, 1}, {Kind::ChestKey, milestone.chestKey, 1}});
    for (const CollectChapterStars& chapter : tables.GetList<CollectChapterStars>())
        Add({Kind::Chest, chapter.chest, 1});
    for (const BattlePass& level : tables.GetList<BattlePass>()) {
        Add({Kind::Power, 0, level.power});
        // The first argument is the key and the second the amount, so a shorter row has no reward
        // to add.
        if (level.rewardArgs.size() < 2) continue;
        const auto type = static_cast<Kind>(level.rewardType);
        // The card of a reward depends on the season, so the row is added once for each season,
        // with that season's trapRewardId as its key. Other rewards keep the key from the row.
        for (const BattlePassSeason& season : tables.GetList<BattlePassSeason>())
            Add({type, type == Kind::Card ? season.trapRewardId : level.rewardArgs[0], level.rewardArgs[1]});
    }
}

void CurrencyChecker::CollectFromShops() {
    for (const int chest : ChestsOfShop)
        Add({Kind::Chest, chest, 1});
    for (const ChallengeShop& row : tables.GetList<ChallengeShop>())
        AddListsOf(row);
    for (const TimeShop& row : tables.GetList<TimeShop>()) {
        // Goods that cost money are no source, because only what the player gets without paying
        // counts.
        if (static_cast<Goods::Cost>(row.costType) != Goods::Cost::Money) AddListsOf(row);
    }
}

// Records a reward and, for a chest, also what is inside. This recurses through AddDraw,
// AddListsOf and AddAll back to here. A chest is opened only the first time, so the amounts of its
// contents show that something can be had, not how often.
void CurrencyChecker::Add(const ShowRewardData& reward) {
    const Kind type = reward.rewardType;
    const bool hasKinds = type == Kind::Card || type == Kind::ChestKey || type == Kind::EquipmentBluePrint ||
                          type == Kind::Chest;
    // Has to be asked before the amount is added, or no chest would ever be the first.
    const bool isFirst = AmountGiven(type, reward.rdKey) == 0;  // a chest may contain a chest of its own kind
    // Kinds without variants share the key 0, whatever key the reward carries. Negative amounts
    // count as 0.
    given[{type, hasKinds ? reward.rdKey : 0}] += std::max(reward.rdValue, 0);
    const ShopSheet* chest = type == Kind::Chest ? tables.Get<ShopSheet>(reward.rdKey) : nullptr;
    // A chest with an amount of 0 isn't opened and leaves its total at 0, so a later reward with a
    // real amount still counts as the first.
    if (!chest || !isFirst || reward.rdValue < 1) return;
    for (const float row : {chest->arg1, chest->arg2, chest->arg3, chest->arg4})
        AddDraw(Truncate(row));
}

void CurrencyChecker::AddAll(const std::vector<ShowRewardData>& rewards) {
    for (const ShowRewardData& reward : rewards)
        Add(reward);
}

// Counts everything that the reward row lists. An id without a row adds nothing, so unused places
// in a chest need no check by the caller.
void CurrencyChecker::AddDraw(int rewardRow) {
    if (const RewardSheet* row = tables.Get<RewardSheet>(rewardRow)) AddListsOf(*row);
}

// ---- The rules

void CurrencyChecker::CheckCurrencies() {
    // A currency without a test counts as used, so it can only be reported for having no source.
    for (const auto& [type, isUsed] : Currencies)
        Judge(std::string(NameOf(type)), AmountGiven(type) > 0, !isUsed || isUsed(tables));
}

void CurrencyChecker::CheckKeys() {
    for (const Consumables& key : tables.GetList<Consumables>()) {
        // A key has a use when it is paired with a chest that exists and whose arg1 is above zero.
        // Key 51, for example, needs chest 11542. A key without a pair is reported as having no
        // use.
        const auto lock = std::ranges::find(ChestsOfKeys, key.id, &std::pair<int, int>::first);
        const ShopSheet* chest = lock == ChestsOfKeys.end() ? nullptr : tables.Get<ShopSheet>(lock->second);
        Judge("ChestKey " + std::to_string(key.id), AmountGiven(Kind::ChestKey, key.id) > 0,
              chest && chest->arg1 > 0.0f);
    }
}

void CurrencyChecker::CheckBlueprints() {
    const bool areSpent = AnyRowHas<EquipmentConsume, &EquipmentConsume::levelupCardCost_green>(tables);
    for (int area = 1; area <= Areas; ++area) {
        // The keys follow the areas: area 1 has key 55 and area 6 has key 60.
        const int key = BlueprintBeforeFirst + area;
        // Random blueprints count as a source for every area. A use needs two things: a cost in
        // EquipmentConsume and at least one piece of equipment for that area.
        Judge("EquipmentBluePrint " + std::to_string(key),
              AmountGiven(Kind::EquipmentBluePrint, key) + AmountGiven(Kind::RandomEquipmentBluePrint) > 0,
              areSpent && std::ranges::count(tables.GetList<Equipment>(), area, &Equipment::area) > 0);
    }
}

/// Random cards don't count as a source, because they are meant to be cards that the player has already.
void CurrencyChecker::CheckCards() {
    // Cards are passed as used, so the only fault they can have is that no row gives them.
    for (const TrapSheet& trap : tables.GetList<TrapSheet>())
        Judge("Card " + std::to_string(trap.id), AmountGiven(Kind::Card, trap.id) > 0, true);
}

/// Each mission of the seven days gives its reward only once.
void CurrencyChecker::CheckVitality() {
    // Here the amount itself matters, not just that there is one. If the missions give 100 in
    // total, a step that needs 100 passes and one that needs 120 is reported.
    const std::int64_t all = AmountGiven(Kind::NoobSevenDaysVitality);
    for (const NoobSevenDayStepRewards& step : tables.GetList<NoobSevenDayStepRewards>()) {
        if (step.vitalityNeed <= all) continue;
        faults.push_back("NoobSevenDayStepRewards, row " + std::to_string(step.id) +
                         ", vitalityNeed: all missions together give " + std::to_string(all));
    }
}

// The two tests are independent, so one currency can add two faults.
void CurrencyChecker::Judge(const std::string& name, bool isGiven, bool isUsed) {
    if (!isGiven) faults.push_back(name + ": no row gives it without money");
    if (!isUsed) faults.push_back(name + ": no row has a use for it");
}

std::int64_t CurrencyChecker::AmountGiven(ShowRewardType type, int key) const {
    // Uses find because the method is const and operator[] would insert an entry for every
    // question. What was never given counts as 0.
    const auto found = given.find({type, key});
    return found == given.end() ? 0 : found->second;
}
