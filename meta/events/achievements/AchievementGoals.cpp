/*
 * Works out how far the player has come towards an achievement and whether a layer's target is
 * met. Measure passes the row through four switches on its id, for battles, levels, growth and
 * counters; a switch that doesn't know the id returns nullopt, and the first number found is
 * compared with the target. The numbers come from the save, the tables, the game manager and the
 * tallies of the running battle, and nothing is written back. An event must therefore be recorded
 * before its achievement is measured. Yes-or-no goals pass through Met, so that they fit the same
 * comparison.
 */
#include "meta/events/achievements/AchievementGoals.h"

#include <algorithm>
#include <limits>
#include <ranges>

#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/achievements/BattleTallies.h"

namespace {

const PlayerDataStruct& Player() {
    return PlayerData::Instance().data;
}

/// Turns yes or no into a value that reaches every target or none.
double Met(bool isMet) {
    // The limits are those of float because Measure narrows the result to float; the largest
    // double would not fit.
    return isMet ? std::numeric_limits<float>::max() : std::numeric_limits<float>::lowest();
}

// The type_identity_t keeps the key out of template deduction, so the map alone fixes Key and the
// argument converts to it. That is how MeasureBattles can pass a plain character pointer. A key
// that is absent counts as 0 and is not added to the map.
template <class Key>
int CountAt(const OrderedMap<Key, int>& counts, const std::type_identity_t<Key>& key) {
    const int* count = counts.Find(key);
    return count ? *count : 0;
}

// A predicate works as the measure too: true adds 1 and false adds 0, which turns the sum into a
// count. No items give 0.
template <class Items, class Of>
double SumOf(const Items& items, Of of) {
    double sum = 0.0;
    for (const auto& item : items)
        sum += of(item);
    return sum;
}

// Starts from 0, so an empty collection gives 0 and the result is never negative.
template <class Items, class Of>
double MostOf(const Items& items, Of of) {
    double most = 0.0;
    for (const auto& item : items)
        most = std::max<double>(most, of(item));
    return most;
}

// A trap without a row has quality 0, which matches none of the qualities asked for below, 1 to 4.
int BaseQuality(TrapType trap) {
    const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trap);
    return row ? row->cardQuality : 0;
}

// Gives the id of the last won level in table order, or 0 when none of this difficulty has a star.
// With levels 1, 2 and 3 in order and stars on 1 and 3, the result is 3, although 2 was not won.
int LastWonLevel(int difficulty) {
    int last = 0;
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (level.LevelDifficulty == difficulty && Campaign::StarsOf(level.id) > 0) last = level.id;
    }
    return last;
}

bool HasEveryNormalStar() {
    return std::ranges::all_of(DataManager::Instance().GetRowDataList<Levels>(), [](const Levels& level) {
        // Levels of another difficulty pass, so they can't hold the result back.
        return level.LevelDifficulty != 1 || Campaign::StarsOf(level.id) >= Campaign::FullStars;
    });
}

// A hero without a row has no skills to count and fails. A skill id without a row is passed over,
// so it can't block the achievement.
bool HasEverySkill(RoleType hero, int level) {
    const DataManager& tables = DataManager::Instance();
    const GameRole* row = tables.GetRoleSheetByType(hero);
    return row && std::ranges::all_of(row->SkillList, [&](int id) {
               const auto* skill = tables.GetData<GameRoleSkills>(id);
               return !skill || skill->SkillUnlockLevel <= level;
           });
}

int HeroOf(const Achievement& row) {
    if (row.moreData.empty()) throw std::runtime_error("Sheet Error");
    return row.moreData.front();
}

// Counts wins at full health among the latest battles. endNumIdx is the number the next battle
// will get: at 10, with 3 battles asked for, records 7, 8 and 9 are looked at. With fewer battles
// fought than asked for, the result is 0.
double FlawlessWinsOfTheLast(int battles) {
    const AchievementData& record = Player().achievementData;
    if (battles > record.endNumIdx) return 0.0;
    return SumOf(record.endNum_endInfo, [&](const auto& numbered) {
        const InnerFightEndStruct& end = numbered.second;
        return numbered.first >= record.endNumIdx - battles && end.isWin && end.clearHp == end.maxHp;
    });
}

bool HasJustEndedWithOneHeart() {
    const AchievementData& record = Player().achievementData;
    // The latest battle is one below the next free number. Before the first battle this looks for
    // -1, finds no record and yields false.
    const InnerFightEndStruct* last = record.endNum_endInfo.Find(record.endNumIdx - 1);
    return last && last->clearHp == 1;
}

// Covers the ids from 3001 to 3020. A nullopt means that the id belongs elsewhere, which differs
// from a measure of 0.
std::optional<double> MeasureLevels(const Achievement& row) {
    const AchievementData& record = Player().achievementData;
    const auto worn = [](QualityState quality) {
        return SumOf(Player().curEquip, [&](const auto& piece) { return piece.second->Quality == quality; });
    };
    switch (row.id) {
        case 3001:
        case 3002:
        case 3003:
        case 3004:
        case 3005:
        case 3006:
            // The measure is a level id, so the target of these rows is compared with a level id
            // and not with a number of wins.
            return LastWonLevel(1);
        case 3007:
            return Met(LastWonLevel(2) != 0);
        case 3008:
            return Met(LastWonLevel(3) != 0);
        case 3009:
            return Met(HasEveryNormalStar());
        case 3010:
            return worn(QualityState::Blue);
        case 3011:
            return worn(QualityState::Purple);
        case 3012:
            return record.goldModeFailCount;
        case 3013:
            return record.challengeodeFailCount;
        case 3014:
            return CountAt(record.challengeodeDiffClearCount, 1);
        case 3015:
        case 3016:
        case 3017:
            // The id picks the quality: 3015 counts equipped traps of base quality 1, 3016 those
            // of 2 and 3017 those of 3. IsAboutLoadout names the same three ids and must change
            // with them.
            return SumOf(Player().equipTraps,
                         [&](TrapType trap) { return BaseQuality(trap) == row.id - 3014; });
        case 3018:
        case 3019:
            return CountAt(record.roleId_loseCount, HeroOf(row));
        case 3020:
            return CountAt(record.roleId_winCount, HeroOf(row));
        default:
            return std::nullopt;
    }
}

std::optional<double> MeasureGrowth(int id) {
    const PlayerDataStruct& save = Player();
    switch (id) {
        case 3101:
        case 3103:
            return MostOf(save.roleDatas, [](const auto& hero) { return hero.second.Lv; });
        case 3102:
            return Met(std::ranges::any_of(
                save.roleDatas, [](const auto& hero) { return HasEverySkill(hero.first, hero.second.Lv); }));
        case 3104:
            // Takes the highest skill level of a hero, then the highest of those over the heroes.
            return MostOf(save.roleDatas, [](const auto& hero) {
                return MostOf(hero.second.skillLv, [](const auto& skill) { return skill.second; });
            });
        case 3201:
            return save.trapLv.Size();
        case 3202:
        case 3203:
            return SumOf(save.cardQuality,
                         [&](const auto& card) { return BaseQuality(card.first) == (id == 3202 ? 3 : 4); });
        case 3301:
            return Met(std::ranges::any_of(save.cardLayer, [](const auto& card) {
                return PlayerData::Instance().IsCardMaxLayer(card.first);
            }));
        // Adds up the levels gained above the first: traps at levels 1, 3 and 4 give 0 + 2 + 3 =
        // 5.
        case 3302:
            return SumOf(save.trapLv, [](const auto& card) { return std::max(card.second - 1, 0); });
        case 3303:
            // Adds up the steps by which cards were raised above the quality in their table row. A
            // card at 4 with a base of 2 adds 2; one below its base adds 0 instead of lowering the
            // sum.
            return SumOf(save.cardQuality,
                         [](const auto& card) { return std::max(card.second - BaseQuality(card.first), 0); });
        default:
            return std::nullopt;
    }
}

std::optional<double> MeasureBattles(int id, float target, const BattleTallies& battle) {
    const AchievementData& record = Player().achievementData;
    // The tallies of kills are kept under the trap's id in the table, so the type is translated
    // before the lookup.
    const auto rowOf = [](TrapType trap) { return DataManager::Instance().GetTrapIdByType(trap); };
    // Builds a function that reads one named entry from the counts of a unit kind. The name must
    // be spelled as NameOf spells it when AchievementSystem records it.
    const auto named = [](const char* name) {
        return [name](const auto& kind) { return CountAt(kind.second, name); };
    };
    switch (id) {
        case 3401:
            return record.killCount;
        case 3402:
            return CountAt(battle.mostKills, rowOf(TrapType::Spike));
        case 3403:
            return CountAt(battle.mostKills, rowOf(TrapType::Bolt));
        case 3404:
            return CountAt(battle.mostKills, rowOf(TrapType::Axe));
        case 3501:
            return battle.longestPull;
        case 3502:
            return record.unitid_backhome.Size();
        case 3503:
            return battle.burnSpreadCount;
        case 3504:
            return battle.mostStunned;
        case 3505:
            return record.blowupCount;
        case 3506:
            return battle.mostFrozen;
        case 3601:
            return Met(battle.mostTiers >= 4);
        case 3701:
            // Falls count for a single unit kind here: 3 of one kind and 5 of another give 5. The
            // next case adds the kinds together instead.
            return MostOf(record.unitid_dieReason_count, named("Fall"));
        case 3702:
            return SumOf(record.unitid_dieReason_count, named("CrushedByMovingWall"));
        case 3703:
            return CountAt(battle.mostPushKills, rowOf(TrapType::Push));
        case 3704:
            return MostOf(record.unitid_pushSource_count, named("Neutral_MineCart"));
        case 3705:
            // Counts the unit kinds that died this way at least once, however often each did.
            return SumOf(record.unitid_dieReason_count,
                         [](const auto& kind) { return kind.second.Has("HookRopeTear"); });
        case 4001:
            return CountAt(GameManager::Instance().unitType_count, UnitType::Frog);
        case 4101:
            // The target serves twice, as the number of battles looked at and as the number of
            // wins needed. For 3, the last three battles must all be flawless, since one miss
            // leaves 2.
            return FlawlessWinsOfTheLast(Truncate(target));
        case 4102:
            return Met(HasJustEndedWithOneHeart());
        case 4501:
            return record.wallTrapBuildCount;
        case 4502:
            return record.floorTrapBuildCount;
        case 4503:
            return record.earlyRealeseCount;
        case 4504:
        case 4505:
        case 4506:
            // The ids run against the cards: 4504 reads card 3, 4505 card 2 and 4506 card 1.
            return CountAt(record.challengeBlockId_BlockSelectCount, 4507 - id);
        case 4507:
            return record.challengeBuffSelectCount;
        default:
            return std::nullopt;
    }
}

std::optional<double> MeasureCounters(int id) {
    const PlayerDataStruct& save = Player();
    const AchievementData& record = save.achievementData;
    switch (id) {
        case 4212:
            return record.talentLearnCount;
        case 4213:
            return save.level;
        case 4214:
            return record.talentResetCount;
        case 4215:
            return record.chestOpenCount;
        case 4216:
            return record.dailyShopBuyCount;
        case 4218:
            return record.dailyMissionCount;
        case 4219:
            return record.weekMissionCount;
        case 4221:
            return save.loginDayCount;
        case 4301:
            return record.challengeCoinGain;
        case 4302:
            return save.roleDatas.Size();
        case 4303:
            return save.equipAll.size();
        case 4304:
        case 4305:
        case 4306:
            // Turns the id into the quality that the gain was recorded under: 4304 reads 1, 4305
            // reads 2 and 4306 reads 3.
            return CountAt(record.equipmentGain, id - 4303);
        case 4401:
            return record.challengeCoinCost;
        case 4402:
            return record.bloodStoneCostByChallengeModeCardRefresh;
        case 4403:
            return record.bloodStoneCostByChallengeModeCardBuy;
        case 4601:
            return record.equipmentUpgradeCount;
        case 4602:
            return record.equipmentCombineCount;
        case 4701:
        case 4702:
        case 4703:
        case 4704:
            // Video types are counted from 0, so 4701 reads type 0 and 4704 type 3.
            return CountAt(record.videoType_count, id - 4701);
        case 4705:
            return save.videoCount;
        default:
            return std::nullopt;
    }
}

}  // namespace

AchievementGoals::Standing AchievementGoals::Measure(const Achievement& row, float target,
                                                     const BattleTallies& battle) {
    // The four switches share no id, so their order doesn't affect the result. An id added to two
    // of them would be answered by the earlier one.
    std::optional<double> measure = MeasureBattles(row.id, target, battle);
    if (!measure) measure = MeasureLevels(row);
    if (!measure) measure = MeasureGrowth(row.id);
    if (!measure) measure = MeasureCounters(row.id);
    if (!measure) {
        // A row with progressJudgement 1 may lack a measure, because the code that reports it
        // decides. For other rows a missing case is logged.
        if (row.progressJudgement != 1) LogError("error Logic:" + std::to_string(row.id));
        return {};
    }

    const auto value = static_cast<float>(*measure);
    // Here the target must be exceeded: with a target of 10, a count of 10 is not enough and 11
    // is.
    if (row.id == 3505) return {value, value > target};
    // These two must also exceed their target, and are reached only while the game is in challenge
    // mode. The value is returned either way, so progress can still be shown.
    if (row.id == 4402 || row.id == 4403)
        return {value, value > target && GameManager::Instance().gameMode == GameMode::Challenge};
    return {value, value >= target};
}

bool AchievementGoals::IsAboutLoadout(const Achievement& row) {
    return row.id >= 3015 && row.id <= 3017;
}
