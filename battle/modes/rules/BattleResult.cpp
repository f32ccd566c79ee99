#include "battle/modes/rules/BattleResult.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/AbandonedBattle.h"
#include "battle/modes/rules/BattleReports.h"
#include "battle/modes/rules/MissionMode.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "meta/shop/offers/PushedOffers.h"
#include "meta/shop/piggy/PiggyBank.h"
#include "online/ranking/RankingSystem.h"

namespace {

enum ConditionType { ToldById = 1, HeartsLeft = 2, KillChain = 3, TrapsBrought = 4, Seconds = 5 };
/// Rows of the sheet `LevelVictoryConditions` that have a rule of their own.
enum ConditionRow {
    IsWon = 11101,
    WithinMinutes = 11104,
    AllContainersBroken = 11105,
    WavesCalledEarly = 11106,
    FewSkillsUsed = 11107
};

bool IsMetById(int id, float threshold) {
    const GameManager& game = GameManager::Instance();
    switch (id) {
        case IsWon:
            return true;
        case WithinMinutes:
            return threshold > game.inGameTime / 60.0f;
        case AllContainersBroken:
            return threshold >= static_cast<float>(game.containerCount);
        case WavesCalledEarly:
            return threshold <= static_cast<float>(game.rageCount);
        case FewSkillsUsed:
            return threshold >=
                   static_cast<float>(MapController::Instance().battle.analytic.UsageRoleSkillCount);
        default:
            return false;
    }
}

void CountStars(BattleResult& result) {
    const Levels& level = *MapController::Instance().missionData;
    const std::array<int, 3> rows = {level.star1, level.star2, level.star3};
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const auto* condition = DataManager::Instance().GetData<LevelVictoryConditions>(rows[i]);
        const bool isMet = result.isWin && condition && IsStarConditionMet(*condition);
        result.stars[i] = {condition, isMet};
        result.levelStarNum += isMet;
    }
}

}  // namespace

bool IsStarConditionMet(const LevelVictoryConditions& condition) {
    const GameManager& game = GameManager::Instance();
    const float threshold = condition.param1;
    switch (condition.type) {
        case ToldById:
            return IsMetById(condition.id, threshold);
        case HeartsLeft:
            return static_cast<float>(game.Heart()) / static_cast<float>(std::max(1, game.HeartMax)) >=
                   threshold;
        case KillChain:
            return threshold <=
                   static_cast<float>(MapController::Instance().battle.analytic.CurMaxMultiKillCount);
        case TrapsBrought:
            return threshold >= static_cast<float>(PlayerData::Instance().data.equipTraps.size());
        case Seconds:
            return threshold > game.inGameTime;
        default:
            return false;
    }
}

BattleResult SettleBattle(bool isWin) {
    PlayerData& player = PlayerData::Instance();
    GameManager& game = GameManager::Instance();
    BattleResult result;
    result.isWin = isWin;
    result.lastLevel = player.data.level;
    result.lastExp = player.data.exp;
    result.lastPiggyCount = player.data.piggyBankCount;
    PiggyBank::AddPiggyCout(isWin);
    CountStars(result);
    if (isWin) {
        const float factor = 1.0f + AllAbility::LevelEXPBonusMutiplier();
        player.AddExp(RoundHalfEven64(factor * static_cast<float>(game.missionExp)));
    }
    GameModeBase& mode = GameModeBase::Current();
    result.tempfightvalueFrom = RankingSystem::CombatPower();
    result.reward = mode.MatchResultReward(isWin, result.levelStarNum);
    result.tempfightvalueTo = RankingSystem::CombatPower();
    if (!isWin) game.GuideOver();
    AbandonedBattle::End();
    mode.ReportResult(result);
    ReportTrapUse();
    JudgeGeneratePack(player.data.missionProgress, result.reward.isFirstWin, isWin, result.levelStarNum);
    player.DetectBindingRoleUnlock();
    AchievementSystem::CheckAchievements(LogicType::levelEnd, AchievementSystem::LevelEndLogicStruct{isWin});
    MissionTaskSystem::CheckMissionProgress();
    player.data.CountDeed();
    player.SaveNow();
    return result;
}

std::vector<ShowRewardData> BattleResult::RewardsToShow() const {
    std::vector<ShowRewardData> shown = {{ShowRewardType::Gold, -1, reward.resultGold}};
    if (reward.perfectGem > 0) shown.push_back({ShowRewardType::Gem, -1, reward.perfectGem});
    std::ranges::copy(reward.rewards, std::back_inserter(shown));
    const Levels& level = *MapController::Instance().missionData;
    if (reward.isFirstWin) {
        if (const auto prize = ReadReward(level.ClearanceRewards2)) shown.push_back(*prize);
    }
    return Tools::FormatRewards(shown);
}
