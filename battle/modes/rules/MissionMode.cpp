#include "battle/modes/rules/MissionMode.h"

#include <algorithm>
#include <array>

#include "battle/map/controller/MapController.h"
#include "battle/modes/result/FlyStar.h"
#include "battle/units/HudText.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/FieldText.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/facade/SocialManager.h"

namespace {

constexpr int FirstChapter = 101;
constexpr int PerfectStars = 3;
constexpr int IdleRewardsFunction = 214;

int NumberIn(const std::string& text) {
    int number = 0;
    return FieldText<int>::Read(text, number, {}) ? number : 0;
}

void Draw(int rewardRow, std::vector<ShowRewardData>& rewards) {
    const RewardSheet* row = DataManager::Instance().GetData<RewardSheet>(rewardRow);
    if (!row) return LogError("there is no reward " + std::to_string(rewardRow));
    std::ranges::copy(Tools::GetChestReward(*row), std::back_inserter(rewards));
}

/// None when the player owns it, or when it is no card.
const TrapSheet* NewTrapOf(const ShowRewardData& reward) {
    const DataManager& tables = DataManager::Instance();
    if (reward.rewardType != ShowRewardType::Card) return nullptr;
    if (PlayerData::Instance().HasTrap(tables.GetTrapTypeById(reward.rdKey))) return nullptr;
    return tables.GetData<TrapSheet>(reward.rdKey);
}

}  // namespace

int PayResultGold(int base) {
    const int gold = RoundHalfEven((1.0f + AllAbility::ResultGoldMultiplier()) * static_cast<float>(base));
    PlayerData::Instance().AddGoldCount(gold, DTLogEvent::gold_get_source::missionMode);
    return gold;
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

// ---- Kills

void MissionMode::KillUnitEarn(Unit& unit, UnitDeathReason) {
    const int bonus = unit.unitData.killGoldBonus;
    const int earned = bonus + AllAbility::KillUnitExtraBonus() +
                       RoundHalfEven(AllAbility::AllBloodStoneBonusMultiplier() * static_cast<float>(bonus));
    GameManager::Instance().bloodStone += earned;
    if (HudText* text = HudText::Take(EffectDefine::EF_HUD_BLOODSTONE, unit.RootPosition()))
        text->Move("+" + std::to_string(earned));
}

// ---- The result

BattleReward MissionMode::MatchResultReward(bool isWin, int levelStarNum) {
    const Levels& level = *MapController::Instance().missionData;
    BattleReward reward;
    if (!isWin) {
        reward.resultGold = PayResultGold(level.FailureReward);
    } else {
        if (levelStarNum >= PerfectStars)
            DailyMissionManager::ReportProgress(DailyMissionType::PerfectLevelPass, 1);
        RecordStars(level, levelStarNum, reward);
        reward.isFirstWin ? PayFirstWin(level, reward) : PayRepeatedWin(level, reward);
        PayEveryWin(level, reward);
    }
    for (ShowRewardData& one : Tools::FormatRewards(reward.rewards))
        one.SendReward();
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
    if (levelStarNum == PerfectStars) PayPerfectWin(level, reward);
}

/// Only the easiest version of a level opens what comes after it.
void MissionMode::RecordFirstWin(const Levels& level) {
    PlayerData& player = PlayerData::Instance();
    if (level.LevelDifficulty != 1) return;
    const int chapterBefore = player.data.chapterProgress;
    player.data.missionProgress = level.id;
    player.MatchChapterUp();
    DailyTimer* const offers = DailyTimer::FindInstance();
    if (offers && chapterBefore == FirstChapter && player.data.chapterProgress != FirstChapter)
        offers->AddOtherPushPage(UIName::ReviewsPopup, 2);
    const Function* idleRewards = DataManager::Instance().GetData<Function>(IdleRewardsFunction);
    if (idleRewards && idleRewards->need == level.id)
        SocialManager::Instance().LogEvent("Game_AFK",
                                           "AFK_chapter" + std::to_string(player.data.chapterProgress));
}

void MissionMode::PayPerfectWin(const Levels& level, BattleReward& reward) {
    Draw(level.ThreeStarRewards, reward.rewards);
    reward.perfectGem = level.ThreeStarRewards1;
    PlayerData::Instance().AddGemCount(reward.perfectGem, DTLogEvent::gem_get_source::missionMode);
}

void MissionMode::PayFirstWin(const Levels& level, BattleReward& reward) {
    reward.resultGold = PayResultGold(NumberIn(level.ClearanceRewards1));
    Draw(level.firstRewards3, reward.rewards);
    std::optional<ShowRewardData> prize = ReadReward(level.ClearanceRewards2);
    if (!prize) return;
    reward.newTrap = NewTrapOf(*prize);
    // Granted here, because the page shows it beside the others: they are merged, this one isn't.
    if (prize->rewardType == ShowRewardType::Card) {
        PlayerData::Instance().AddTrapCard(DataManager::Instance().GetTrapTypeById(prize->rdKey),
                                           prize->rdValue, DTLogEvent::card_get_source::missionmode, false);
    } else {
        prize->SendReward();
    }
}

void MissionMode::PayRepeatedWin(const Levels& level, BattleReward& reward) {
    const std::optional<ShowRewardData> prize = ReadReward(level.ClearanceRewards2);
    if (prize) reward.newTrap = NewTrapOf(*prize);
    if (reward.newTrap) reward.rewards.push_back(*prize);
    reward.resultGold = PayResultGold(level.victoryReward);
}

void MissionMode::PayEveryWin(const Levels& level, BattleReward& reward) {
    const std::optional<ShowRewardData> prize = ReadReward(level.victoryReward2);
    if (!prize) return;
    if (prize->rewardType == ShowRewardType::RandomEquipmentBluePrint) {
        std::ranges::copy(CalcUtility::CalculateRandomEquipmentBlueprint(*prize),
                          std::back_inserter(reward.rewards));
    } else {
        reward.rewards.push_back(*prize);
    }
}

BattleReward GuideMode::MatchResultReward(bool, int) {
    BattleReward reward;
    reward.resultGold = PayResultGold(NumberIn(MapController::Instance().missionData->ClearanceRewards1));
    return reward;
}
