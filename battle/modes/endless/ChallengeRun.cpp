#include "battle/modes/endless/ChallengeRun.h"

#include <algorithm>

#include "core/state/GameManager.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/RewardSheets.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "online/ranking/RankingSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"

namespace {

std::vector<ShowRewardData> GenerateReward(const TrialChest& chest) {
    std::vector<ShowRewardData> rewards;
    for (const float row : {chest.reward1, chest.reward2, chest.reward3, chest.reward4}) {
        if (row > 1.0f)
            std::ranges::copy(Tools::GetChestReward(NeededRow<RewardSheet>(Truncate(row))),
                              std::back_inserter(rewards));
    }
    rewards.emplace_back(ShowRewardType::ChallengeCoin, -1, chest.ChallengeCoin);
    Tools::FormatRewards(rewards);  // turns random blueprints into drawn ones
    return rewards;
}

void TellRanking(const ChallengeRun::Tally& tally, int difficulty, int preWave) {
    ChallengeRankingPush push;
    push.difficulty = difficulty;
    push.score = tally.totalScore;
    push.win = tally.isWin;
    push.kill = tally.killCount;
    push.second = tally.second;
    push.survival = tally.wave;
    push.preSurvival = preWave;
    (void)RankingSystem::Instance().PushChallengeRankingProcess(std::move(push));
}

}  // namespace

bool ChallengeRun::Enter(const ChallengeModeSheet& row) {
    PlayerData& player = PlayerData::Instance();
    const auto charge = [&] {
        return player.CostGold(row.cost, DTLogEvent::gold_spend_source::challengeMode,
                               {std::to_string(row.difficulty)});
    };
    if (!Settle({.check = [&] { return player.CampareGold(row.cost); }, .charge = charge})) return false;
    GameManager& game = GameManager::Instance();
    game.gameMode = GameMode::Challenge;
    game.challengeDifficultySelect = row.id;
    ReportOfDifficulty("Start_times");
    return true;
}

std::int64_t ChallengeRun::CalcScoreValue(int second, int killCount, int wave, int preWave) {
    return std::int64_t{5000} * preWave + std::int64_t{300} * second + std::int64_t{500} * killCount +
           std::int64_t{200} * wave;
}

/// Returns the chest that a score fills. Each level needs as many points as the one before, and its own on
/// top.
ChallengeRun::ChestProgress ChallengeRun::ChestAt(std::int64_t score) {
    const std::vector<TrialChest>& rows = DataManager::Instance().GetRowDataList<TrialChest>();
    std::int64_t need = 0;
    for (std::size_t level = 1; level < rows.size(); ++level) {
        need += rows[level - 1].EXP;
        if (score < need)
            return {static_cast<int>(level), static_cast<float>(score) / static_cast<float>(need)};
        score -= need;
    }
    return {static_cast<int>(rows.size()), 1.0f};
}

const TrialChest& ChallengeRun::ChestOf(int chestLv) {
    return DataManager::Instance().GetRowDataList<TrialChest>().at(static_cast<std::size_t>(chestLv - 1));
}

/// Waves that came early fill the chest only as far as their enemies were beaten. Else whoever builds nothing
/// and calls them all would have, after a minute, the chest of somebody who has played and won.
void ChallengeRun::CalcScore(int second, int killCount, int wave, int preWave, bool isWin) {
    constexpr int KillsForAWave = 10;
    const auto scoreWith = [&](int earlyWaves) {
        return CalcScoreValue(second, killCount, wave, earlyWaves);
    };
    const int beatenWaves = std::min(preWave, killCount / KillsForAWave);
    tally = {second, killCount, wave, isWin, scoreWith(preWave), scoreWith(beatenWaves)};
    const int difficulty = GameManager::Instance().challengeDifficultySelect;
    const int chestLv = ChestAt(tally.chestScore).chestLv;
    const auto note = [&] {
        int& open = PlayerData::Instance().data.challengeModeProgress;
        if (isWin && difficulty == open) ++open;
        TellRanking(tally, difficulty, preWave);
        AchievementSystem::CheckAchievements(LogicType::levelEnd,
                                             AchievementSystem::LevelEndLogicStruct{isWin});
        Report("VD_VendrelChest_Lv" + std::to_string(chestLv) + "_Times");
        ReportOfDifficulty(isWin ? "Successful_times" : "Failed_times");
        DTLogEvent::Logendless_challenge_end(
            isWin ? DTLogEvent::endless_challenge_end::win : DTLogEvent::endless_challenge_end::lose, wave,
            chestLv);
    };
    prize = Settle({.source = DTLogEvent::common_source::chest,
                    .draw = [chestLv] { return GenerateReward(ChestOf(chestLv)); },
                    .mark = note})
                .rewards;
}

// ---- Analytics

void ChallengeRun::Report(const std::string& text) {
    SocialManager::Instance().LogEvent("Game_Vendrel", text);
}

void ChallengeRun::ReportOfDifficulty(const std::string& what) {
    Report("VD_VendrelLv" + std::to_string(GameManager::Instance().challengeDifficultySelect) + "_" + what);
}

void ChallengeRun::ReportRedraw(const std::string& offer, bool isByVideo, const std::string& what) {
    DTLogEvent::Logendless_challenge_ing(DTLogEvent::endless_challenge_ing::refresh,
                                         {offer, isByVideo ? "1" : "0"});
    ReportOfDifficulty(what);
}
