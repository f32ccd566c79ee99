#include "battle/modes/rules/BattleResult.h"

#include <algorithm>
#include <string_view>

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/AbandonedBattle.h"
#include "battle/modes/rules/BattleReports.h"
#include "battle/modes/rules/MissionMode.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/rewards/Deal.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Guarded.h"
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

// A feature that fails costs the player neither what the others bring nor the way out of the battle.
constexpr std::string_view Who = "a battle's result";

void PayExp() {
    const float factor = 1.0f + AllAbility::LevelEXPBonusMutiplier();
    const std::int64_t exp = GameManager::Instance().missionExp;
    PlayerData::Instance().AddExp(RoundHalfEven64(factor * static_cast<float>(exp)));
}

void PayResult(BattleResult& result) {
    CallGuarded(Who, [&] { PiggyBank::AddPiggyCout(result.isWin); });
    CountStars(result);
    if (result.isWin) CallGuarded(Who, &PayExp);
    result.tempfightvalueFrom = result.tempfightvalueTo = RankingSystem::CombatPower();
    result.reward = GameModeBase::Current().MatchResultReward(result.isWin, result.levelStarNum);
    result.tempfightvalueTo = RankingSystem::CombatPower();
}

/// Tells the features that count battles.
void TellFeatures(const BattleResult& result) {
    PlayerData& player = PlayerData::Instance();
    if (!result.isWin) GameManager::Instance().GuideOver();
    AbandonedBattle::End();
    CallGuarded(Who, [&] { GameModeBase::Current().ReportResult(result); });
    CallGuarded(Who, &ReportTrapUse);
    CallGuarded(Who, [&] {
        JudgeGeneratePack(player.data.missionProgress, result.reward.isFirstWin, result.isWin,
                          result.levelStarNum);
    });
    CallGuarded(Who, [&] { player.DetectBindingRoleUnlock(); });
    CallGuarded(Who, [&] {
        AchievementSystem::CheckAchievements(LogicType::levelEnd,
                                             AchievementSystem::LevelEndLogicStruct{result.isWin});
    });
    CallGuarded(Who, &MissionTaskSystem::CheckMissionProgress);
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
    const PlayerDataStruct& save = PlayerData::Instance().data;
    BattleResult result;
    result.isWin = isWin;
    result.lastLevel = save.level;
    result.lastExp = save.exp;
    result.lastPiggyCount = save.piggyBankCount;
    Settle({.mark = [&] { PayResult(result); }, .afterGrant = [&] { TellFeatures(result); }});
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
