#include "battle/modes/rules/MissionMode.h"

#include <algorithm>
#include <array>

#include "battle/map/controller/MapController.h"
#include "battle/modes/result/FlyStar.h"
#include "battle/modes/rules/AbandonedBattle.h"
#include "battle/modes/rules/BattleReports.h"
#include "battle/modes/rules/BattleResult.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/FieldText.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Guarded.h"
#include "menu/Stamina.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "online/ranking/RankingSystem.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr int FirstChapter = 101;

void Draw(int rewardRow, std::vector<ShowRewardData>& rewards) {
    const RewardSheet* row = DataManager::Instance().GetData<RewardSheet>(rewardRow);
    if (!row) return LogError("there is no reward " + std::to_string(rewardRow));
    std::ranges::copy(Tools::GetChestReward(*row), std::back_inserter(rewards));
}

/// Returns the trap that the reward brings; null when the player owns it already, or when it is no card.
const TrapSheet* NewTrapOf(const ShowRewardData& reward) {
    const DataManager& tables = DataManager::Instance();
    if (reward.rewardType != ShowRewardType::Card) return nullptr;
    if (PlayerData::Instance().HasTrap(tables.GetTrapTypeById(reward.rdKey))) return nullptr;
    return tables.GetData<TrapSheet>(reward.rdKey);
}

int PayResultGold(int base) {
    const int gold = RoundHalfEven((1.0f + AllAbility::ResultGoldMultiplier()) * static_cast<float>(base));
    ::Settle(
        {.source = DTLogEvent::gold_get_source::missionMode, .rewards = {{ShowRewardType::Gold, -1, gold}}});
    return gold;
}

}  // namespace

int PayClearanceGold(const Levels& level) {
    int gold = 0;
    return PayResultGold(FieldText<int>::Read(level.ClearanceRewards1, gold, {}) ? gold : 0);
}

std::optional<ShowRewardData> ReadReward(const std::string& text) {
    if (text.empty()) return std::nullopt;
    std::vector<int> numbers;
    if (!FieldText<std::vector<int>>::Read(text, numbers, {}) || numbers.size() != 3) {
        LogError("\"" + text + "\" is no reward: it takes a type, a key and a value");
        return std::nullopt;
    }
    return ShowRewardData(static_cast<ShowRewardType>(numbers[0]), numbers[1], numbers[2]);
}

// ---- While it runs

std::string MissionMode::LevelName() const {
    return Campaign::TitleOf(NeededRow<Levels>(GameManager::Instance().mission));
}

void MissionMode::OnTimeStep() {
    AbandonedBattle::Mark(GameManager::Instance().gameTimeStep);
}

void MissionMode::KillUnitEarn(Unit& unit, UnitDeathReason) {
    GameManager::Instance().bloodStone += ShowKillReward(unit);
}

// ---- The result

BattleReward MissionMode::MatchResultReward(bool isWin, int levelStarNum) {
    const Levels& level = *MapController::Instance().missionData;
    BattleReward reward;
    if (!isWin) {
        reward.resultGold = PayResultGold(level.FailureReward);
    } else {
        // Before the win is recorded: it doesn't count when it opens the daily missions.
        if (levelStarNum >= BattleResult::PerfectStars) {
            CallGuarded("a perfect win",
                        [] { DailyMissionManager::ReportProgress(DailyMissionType::PerfectLevelPass, 1); });
        }
        RecordStars(level, levelStarNum, reward);
        reward.isFirstWin ? PayFirstWin(level, reward) : PayRepeatedWin(level, reward);
        std::ranges::copy(RewardsOfEveryWin(level), std::back_inserter(reward.rewards));
    }
    ::Settle({.rewards = Tools::FormatRewards(reward.rewards)});
    return reward;
}

void MissionMode::RecordStars(const Levels& level, int levelStarNum, BattleReward& reward) {
    OrderedMap<int, int>& records = PlayerData::Instance().data.missionStar;
    const int* record = records.Find(level.id);
    const int previous = record ? *record : 0;
    FlyStar::latest = {level.id, std::max(levelStarNum - previous, 0), true};
    reward.isFirstWin = !record;
    if (record && previous >= levelStarNum) return;
    records[level.id] = levelStarNum;
    if (reward.isFirstWin) RecordFirstWin(level);
    if (levelStarNum == BattleResult::PerfectStars) PayPerfectWin(level, reward);
}

/// Records the player's progress. Only the easiest version of a level opens what comes after it.
void MissionMode::RecordFirstWin(const Levels& level) {
    PlayerData& player = PlayerData::Instance();
    if (level.LevelDifficulty != 1) return;
    const int chapterBefore = player.data.chapterProgress;
    player.data.missionProgress = level.id;
    player.MatchChapterUp();
    DailyTimer* const offers = DailyTimer::FindInstance();
    if (offers && chapterBefore == FirstChapter && player.data.chapterProgress != FirstChapter)
        offers->AddOtherPushPage(UIName::ReviewsPopup, 2);
    const Function* idleRewards =
        DataManager::Instance().GetData<Function>(static_cast<int>(Feature::IdleRewards));
    if (idleRewards && idleRewards->need == level.id)
        SocialManager::Instance().LogEvent("Game_AFK",
                                           "AFK_chapter" + std::to_string(player.data.chapterProgress));
}

void MissionMode::PayPerfectWin(const Levels& level, BattleReward& reward) {
    Draw(level.ThreeStarRewards, reward.rewards);
    reward.perfectGem = level.ThreeStarRewards1;
    ::Settle({.source = DTLogEvent::gem_get_source::missionMode,
              .rewards = {{ShowRewardType::Gem, -1, reward.perfectGem}}});
}

void MissionMode::PayFirstWin(const Levels& level, BattleReward& reward) {
    reward.resultGold = PayClearanceGold(level);
    Draw(level.firstRewards3, reward.rewards);
    std::optional<ShowRewardData> prize = ReadReward(level.ClearanceRewards2);
    if (!prize) return;
    reward.newTrap = NewTrapOf(*prize);
    // This prize is granted here, apart from the others, because the result page adds it to them by itself.
    if (prize->rewardType != ShowRewardType::Card) return void(::Settle({.rewards = {*prize}}));
    ::Settle({.mark = [&] {
        PlayerData::Instance().AddTrapCard(DataManager::Instance().GetTrapTypeById(prize->rdKey),
                                           prize->rdValue, DTLogEvent::card_get_source::missionmode, false);
    }});
}

void MissionMode::PayRepeatedWin(const Levels& level, BattleReward& reward) {
    const std::optional<ShowRewardData> prize = ReadReward(level.ClearanceRewards2);
    if (prize) reward.newTrap = NewTrapOf(*prize);
    if (reward.newTrap) reward.rewards.push_back(*prize);
    reward.resultGold = PayResultGold(level.victoryReward);
}

std::vector<ShowRewardData> RewardsOfEveryWin(const Levels& level) {
    const std::optional<ShowRewardData> prize = ReadReward(level.victoryReward2);
    if (!prize) return {};
    if (prize->rewardType != ShowRewardType::RandomEquipmentBluePrint) return {*prize};
    return CalcUtility::CalculateRandomEquipmentBlueprint(*prize);
}

void MissionMode::ReportResult(const BattleResult& result) {
    GameManager& game = GameManager::Instance();
    PlayerDataStruct& save = PlayerData::Instance().data;
    ++save.missionModeClearTimeDaily;
    MonopolyMissionMono::CheckMomopolyMissionAccomplish(MomopolyMissionDefine::Mission3);
    AchievementSystem::UpdateInnerFightEndStruct(
        game.mission, save.IAP_LogEventData.levelPlayCount[game.mission], game.HeartMax, game.Heart(),
        result.levelStarNum, result.isWin);
    ReportLevelEnd(result.isWin, result.levelStarNum);
    if (!result.isWin) return;
    ChapterRankingPush push;
    push.level = game.mission;
    push.star = result.levelStarNum;
    push.passTime = RoundHalfEven64(game.inGameTime * 1000.0f);
    (void)RankingSystem::Instance().PushChapterRankingProcess(std::move(push));
    EventCenter::Broadcast(UIEvent::NoobSevenDays_LevelClear);

    // The tutorial leads through the first two levels.
    const std::vector<Levels>& levels = DataManager::Instance().GetRowDataList<Levels>();
    if (levels.size() < 2 || game.mission <= levels[1].id) return;
    game.GuideOver();
    GUIManager::Instance().CloseUI(UIName::GuideView);
}

// ---- After the result

/// Shows an advert after a win, except in some of the first levels.
void MissionMode::MatchInterstitialAd() const {
    constexpr auto Quiet = std::to_array({11001, 11003, 11005, 11007});
    constexpr int SecondChapter = 11101;  // from here on only every other time
    GameManager& game = GameManager::Instance();
    if (std::ranges::find(Quiet, game.mission) == Quiet.end())
        game.MatchToShowInterstitialAd(game.mission >= SecondChapter);
}

std::optional<AgainPrice> MissionMode::PriceOfAgain() const {
    return StaminaForBattle();
}

AgainPrice StaminaForBattle() {
    Stamina::Recover(Tools::GetTimestamp());
    return {"interface/icons/stamina", Globality::GamePowerCost, PlayerData::Instance().data.power};
}

bool PayStaminaForBattle() {
    PlayerData& player = PlayerData::Instance();
    if (StaminaForBattle().IsTooHigh()) {
        GUIManager::Instance().ShowUI(UIName::PowerView);
        return false;
    }
    player.MinusPower(Globality::GamePowerCost, DTLogEvent::power_spend_source::enterGame,
                      {std::to_string(GameManager::Instance().mission)});
    player.SaveNow();
    return true;
}

bool MissionMode::PayAgain() {
    if (!PayStaminaForBattle()) return false;
    ReportLevelBegin(*MapController::Instance().missionData);
    return true;
}
