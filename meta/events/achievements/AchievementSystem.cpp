/*
 * Turns reports from the game into counts and then has AchievementBook check the achievements they
 * concern. CheckAchievements picks the Note overload for the report's record; ReportCount,
 * ReportDeath and the Update methods write their counts themselves. Lasting counts go into the
 * save's achievementData, while those of a single battle go into the book's tallies, which
 * ResetAllInnerTempData empties. Recording comes before checking, because the check measures what
 * has been recorded. Init has to run first, as it decides whether achievements are on.
 */
#include "meta/events/achievements/AchievementSystem.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile.h"
#include "battle/units/Unit.h"
#include "core/state/DemoMap.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Guarded.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementBook.h"
#include "meta/events/achievements/RedDot_Achievement_Root.h"

namespace {

using Reports = AchievementSystem;

struct AchievementSettings {
    bool isUnlock = false;

    FIELDS(AchievementSettings, isUnlock);
};

// Hands out the save's own data and not a copy, so raising a field changes the save in memory.
AchievementData& Record() {
    return PlayerData::Instance().data.achievementData;
}
BattleTallies& Tallies() {
    return AchievementBook::Instance().battle;
}

/// Achievements are not watched while a map is being tried out, since that must earn nothing.
bool IsWatching() {
    return AchievementSystem::isUnlock && !currentDemoMap;
}

/// Runs a step of the tracking. Its exceptions must not reach the code that reports.
template <class Step>
void Track(Step step) {
    CallGuarded(std::string_view("achievements"), step);
}

// The sum is made in 64 bits, since adding to a full int would overflow before Saturate32 could
// limit it.
void Raise(int& count, int increment = 1) {
    count = Saturate32(std::int64_t{count} + increment);
}
// The kept value can only grow, so a weaker attack later in the battle doesn't lower the best one.
template <class Number>
void KeepMost(Number& most, Number candidate) {
    most = std::max(most, candidate);
}

// ---- What a report leaves in the save

void Note(std::monostate) {}

// Counts a result under the hero in every mode, then under the mode. A lost Gold battle raises two
// counts, the hero's losses and goldModeFailCount. In Challenge, wins are kept by difficulty but
// losses go into one count.
void Note(const Reports::LevelEndLogicStruct& end) {
    const GameManager& game = GameManager::Instance();
    const int hero = DataManager::Instance().GetRoleSheetIdBytype(PlayerData::Instance().GetCurRoleType());
    Raise((end.isWin ? Record().roleId_winCount : Record().roleId_loseCount)[hero]);
    if (game.gameMode == GameMode::Gold && !end.isWin) Raise(Record().goldModeFailCount);
    if (game.gameMode != GameMode::Challenge) return;
    Raise(end.isWin ? Record().challengeodeDiffClearCount[game.challengeDifficultySelect]
                    : Record().challengeodeFailCount);
}

// Without a battle, a field or a tile under the unit, the answer is no.
bool IsNearStart(const Unit& unit) {
    const MapController* battle = MapController::FindInstance();
    const Tile* tile = battle && battle->field
                           ? battle->field->GetTile(unit.RootPosition().x, unit.RootPosition().y)
                           : nullptr;
    return tile && tile->IsNearStart;
}

void Note(const Reports::InnerTrapEffectStruct& effect) {
    BattleTallies& battle = Tallies();
    switch (effect.trapEffect) {
        case TrapLogicEffect::none:
            return;
        case TrapLogicEffect::holeAttraction: {
            if (!effect.unit) return;
            std::optional<float>& seconds = battle.pullSeconds(effect.trapEntityID, effect.unit->entityID);
            // The first report for a trap and unit starts the time at 0, and later ones add the
            // frame's time. Three reports with frames of 0.1 seconds give 0, 0.1 and 0.2. The
            // empty optional is what tells a first report from a pull that stands at 0.
            seconds = seconds ? *seconds + GameManager::Instance().DeltaTime() : 0.0f;
            return KeepMost(battle.longestPull, *seconds);
        }
        case TrapLogicEffect::lightStunning:
            // Counts by trap and attack time, so the best is the number of stuns from one attack:
            // three reports of the same attack give 3, and the next attack starts from 1.
            return KeepMost(battle.mostStunned, ++battle.stunned(effect.trapEntityID, effect.trapAttackTime));
        case TrapLogicEffect::teleport:
            if (effect.unit && IsNearStart(*effect.unit))
                Record().unitid_backhome[effect.unit->unitSheet->id] = true;
            return;
        case TrapLogicEffect::burnSpread:
            return Raise(battle.burnSpreadCount);
        case TrapLogicEffect::frozen:
            return KeepMost(battle.mostFrozen, ++battle.frozen(effect.trapEntityID, effect.trapAttackTime));
        case TrapLogicEffect::blowup:
            return Raise(Record().blowupCount);
    }
}

void Note(const Reports::ResourceGainLogicStruct& gain) {
    if (gain.resourceType == Reports::ResourceType::equipment)
        Raise(Record().equipmentGain[static_cast<int>(gain.quality)]);
    // Runs for every type of resource, so a report without coins must carry 0 here.
    Raise(Record().challengeCoinGain, gain.challengeCoins);
}

void Note(const Reports::ResourceSpendLogicStruct& spent) {
    if (spent.resourceSpendType == Reports::ResourceSpendType::showRewardType)
        return Raise(Record().challengeCoinCost, spent.challengeCoins);
    // What isn't a card purchase is counted as a refresh, so a further spend type would land there
    // as well.
    const bool isBuy = spent.bloodStoneSpendType == Reports::BloodStoneSpendType::challengeTrapCardBuy;
    Raise(isBuy ? Record().bloodStoneCostByChallengeModeCardBuy
                : Record().bloodStoneCostByChallengeModeCardRefresh,
          spent.innerBloodStoneCount);
}

void NoteBuild(TrapType trap) {
    const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trap);
    // Build types 1 and 4 count as wall traps and 0, 2 and 3 as floor traps. Others are left out,
    // as is a trap without a row.
    if (!row || row->buildType < 0 || row->buildType > 4) return;
    Raise(row->buildType == 1 || row->buildType == 4 ? Record().wallTrapBuildCount
                                                     : Record().floorTrapBuildCount);
}

/// Counts how often the same choice was made in a row.
void NotePiece(int pieceId) {
    const auto* piece = DataManager::Instance().GetData<MapCellSheet>(pieceId);
    if (!piece) return;
    OrderedMap<int, int>& run = Record().challengeBlockId_BlockSelectCount;
    // The map holds one card at a time: choosing cards 2, 2 and 3 leaves just card 3 with a count
    // of 1. Without the clearing, the count would be a total and not a run.
    if (!run.Has(piece->Card)) run.Clear();
    Raise(run[piece->Card]);
}

void Note(const Reports::InnerFightActionLogicStruct& action) {
    switch (action.innerFightActionType) {
        case Reports::InnerFightActionType::buildTrap:
            return NoteBuild(action.trapType);
        case Reports::InnerFightActionType::earlyRelease:
            return Raise(Record().earlyRealeseCount);
        case Reports::InnerFightActionType::challengeBlockSelect:
            return NotePiece(action.blockId);
        case Reports::InnerFightActionType::challengeBuffSelect:
            // Stores the new buff and compares it with the one before. A different buff restarts
            // the run, and the raise below makes it 1: buffs 7, 7 and 9 give 1, 2 and 1.
            if (std::exchange(Record().challengeBuffId, action.buffId) != action.buffId)
                Record().challengeBuffSelectCount = 0;
            return Raise(Record().challengeBuffSelectCount);
    }
}

void Note(const Reports::OutEquipmentImproveLogicStruct& improved) {
    improved.outEquipmentImproveType == Reports::OutEquipmentImproveType::upGrade
        ? Raise(Record().equipmentUpgradeCount, improved.upGradeCount)
        : Raise(Record().equipmentCombineCount, improved.combineCount);
}

void Note(const Reports::AudioViewLogicStruct& video) {
    Raise(Record().videoType_count[static_cast<int>(video.audioViewLogicType)]);
}

/// The saved count of a counter; null for what the player's record counts anyway.
int* FindCounter(Reports::Counter counter) {
    switch (counter) {
        case Reports::Counter::talentLearn:
            return &Record().talentLearnCount;
        case Reports::Counter::talentReset:
            return &Record().talentResetCount;
        case Reports::Counter::chestOpen:
            return &Record().chestOpenCount;
        case Reports::Counter::dailyShopBuy:
            return &Record().dailyShopBuyCount;
        case Reports::Counter::dailyMission:
            return &Record().dailyMissionCount;
        case Reports::Counter::weekMission:
            return &Record().weekMissionCount;
        // These have no count in achievementData, so reporting them leads only to the saving and
        // the check.
        case Reports::Counter::playerLevel:
        case Reports::Counter::loginDay:
            break;
    }
    return nullptr;
}

// Credits a fall to the push before it, by unit kind and source. When a trap pushed, the fall also
// counts for that trap's attack, so mostPushKills holds the most falls caused by one attack of a
// trap.
void NoteFallAfterPush(int unitId, const Unit::Push& push) {
    if (push.source == PushSource::None) return;
    Raise(Record().unitid_pushSource_count[unitId][std::string(NameOf(push.source))]);
    if (!push.trap) return;
    BattleTallies& battle = Tallies();
    KeepMost(battle.mostPushKills[push.trap->trapId],
             ++battle.pushKills(push.trap->trapEntityId, push.trap->attackTime));
}

void NoteTrapKill(const TrapEntityIDAndAttackTime& attack) {
    BattleTallies& battle = Tallies();
    // The running count belongs to one placed trap and one attack, but the best is kept under the
    // trap's table id, which traps of the same kind share.
    KeepMost(battle.mostKills[attack.trapId], ++battle.kills(attack.trapEntityId, attack.attackTime));
    Raise(Record().killCount);
}

}  // namespace

void AchievementSystem::Init() {
    // The file can switch achievements on but not off: once isUnlock is true, it stays so.
    isUnlock |= FromJson<AchievementSettings>(LoadText("services/achievements.json")).isUnlock;
    if (!isUnlock) {
        Record() = {};
        return;
    }
    // Comes before the check, which needs a record for each layer.
    AchievementBook::MatchSavedLayers();
    AchievementBook::Instance().CheckAllAchievements();
    RedDot_Achievement_Root::UpdateAchievementRedDot();
}

// Both steps run in one guarded call, so if noting the report throws, the check is skipped. Only a
// LevelEndLogicStruct tells the book that the battle is at its end, which the loadout achievements
// wait for.
void AchievementSystem::CheckAchievements(LogicType type, const Report& report) {
    if (!IsWatching()) return;
    Track([&] {
        std::visit([](const auto& record) { Note(record); }, report);
        AchievementBook::Instance().Check(type, std::holds_alternative<LevelEndLogicStruct>(report));
    });
}

void AchievementSystem::AccomplishAchievemnt(int id) {
    // An unknown id ends in a null row, just as a pause in watching does, and the call does
    // nothing.
    const auto* row = IsWatching() ? DataManager::Instance().GetData<Achievement>(id) : nullptr;
    if (row) AchievementBook::Instance().Accomplish(*row);
}

float AchievementSystem::GetNowCompleteJudgmentValue(int id) {
    const auto* row = isUnlock ? DataManager::Instance().GetData<Achievement>(id) : nullptr;
    return row ? AchievementBook::GetNowCompleteJudgmentValue(*row) : 0.0f;
}

void AchievementSystem::ReportReached(int id, double value) {
    // While achievements are off the target reads as 0 and a value may pass, but
    // AccomplishAchievemnt tests the state again and stops there.
    if (value >= GetNowCompleteJudgmentValue(id)) AccomplishAchievemnt(id);
}

// Counts go on while a demo map is tried out, since only isUnlock is asked before counting; the
// check is what is held back.
void AchievementSystem::ReportCount(Counter counter, int increment) {
    if (!isUnlock) {
        Record() = {};  // counts must not pile up in the save while this is off
        return;
    }
    if (int* count = FindCounter(counter)) Raise(*count, increment);
    PlayerData::Instance().Save();
    // The counter's number is also the id of the achievement to check, so the enum's values must
    // match the table.
    const auto* row = DataManager::Instance().GetData<Achievement>(static_cast<int>(counter));
    if (row && IsWatching()) AchievementBook::Instance().Check(*row);
}

// ---- In a battle. These record while achievements are off as well.

void AchievementSystem::ReportTrapEffect(TrapLogicEffect effect, int trapEntityId, int attackTime,
                                         const Unit& unit) {
    // The report carries a bare pointer to the unit, which is read before this call returns.
    CheckAchievements(LogicType::innerTrapEffect,
                      InnerTrapEffectStruct{effect, trapEntityId, attackTime, &unit});
}

// Records the death first and then checks, for the kill by a trap only when there was one. Calls
// share one static string, so they must not run on two threads at once.
void AchievementSystem::ReportDeath(const Unit& unit) {
    Track([&] {
        const int kind = unit.unitSheet->id;
        // Other deaths leave the last push uncredited, even if the unit was pushed shortly before.
        if (unit.deathReason == UnitDeathReason::Fall && unit.lastPush)
            NoteFallAfterPush(kind, *unit.lastPush);
        static std::string reason;  // static, to reuse its memory
        reason = NameOf(unit.deathReason);
        Raise(Record().unitid_dieReason_count[kind][reason]);
        if (unit.killedBy) NoteTrapKill(*unit.killedBy);
    });
    CheckAchievements(LogicType::innerMonsterDie);
    if (unit.killedBy) CheckAchievements(LogicType::innerTrapKill);
}

void AchievementSystem::UpdateTrapFeatureLearnStructStruct(int trapId, int trapEntityId, int tier) {
    BattleTallies& battle = Tallies();
    unsigned& learnt = battle.tiers(trapId, trapEntityId);
    // Each tier gets its own bit, so tier 2 is 4. The clamp keeps the shift inside the 32 bits,
    // beyond which it would be undefined; tiers above 31 share the last bit.
    const unsigned bit = 1u << std::clamp(tier, 0, 31);
    if (learnt & bit) return LogWarning("FeatureInfo Add Error");
    learnt |= bit;
    // The number of set bits is the number of different tiers this trap has learnt: tiers 0, 1 and
    // 3 give binary 1011 and so 3.
    KeepMost(battle.mostTiers, std::popcount(learnt));
    CheckAchievements(LogicType::innerTrapFeature);
}

void AchievementSystem::UpdateInnerFightEndStruct(int levelId, int levelNum, int maxHp, int clearHp,
                                                  int stars, bool isWin) {
    AchievementData& record = Record();
    // Battles are numbered from 0 without gaps, so after the increment endNumIdx equals the number
    // of records. The measures that look back over recent battles rely on this.
    record.endNum_endInfo[record.endNumIdx++] = {0, levelId, levelNum, maxHp, clearHp, stars, isWin};
    // A mismatch means that the numbering is broken, so it is logged and the achievements are not
    // checked on it. cmp_not_equal compares by value even if one side is signed and the other is
    // not.
    if (std::cmp_not_equal(record.endNumIdx, record.endNum_endInfo.Size()))
        return LogError("endNum_endInfo Error");
    CheckAchievements(LogicType::innerFightEnd);
}

void AchievementSystem::ResetAllInnerTempData() {
    // Replaces the tallies as a whole and leaves the save alone. Without this, a battle would go
    // on from the counts and bests of the one before.
    Tallies() = {};
}
