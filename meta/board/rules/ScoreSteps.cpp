#include "meta/board/rules/ScoreSteps.h"

#include <algorithm>

#include "data/rewards/RewardDraws.h"
#include "engine/system/Languages.h"
#include "meta/board/rules/BoardCells.h"
#include "services/facade/SocialManager.h"

bool ScoreStepReward::IsReached() const {
    return GetMonopolyPlayerData().score >= rewardNeedScore;
}

bool ScoreStepReward::IsClaimed() const {
    return std::ranges::count(GetMonopolyData().hasGotStepIds, rewardNeedScore) > 0;
}

std::string FieldText<ScoreStepReward>::Write(const ScoreStepReward& step) {
    const ShowRewardData& reward = step.rewardData;
    return std::to_string(step.rewardNeedScore) + ' ' + FieldText<ShowRewardType>::Write(reward.rewardType) +
           ' ' + std::to_string(reward.rdKey) + ' ' + std::to_string(reward.rdValue);
}

bool FieldText<ScoreStepReward>::Read(std::string_view text, ScoreStepReward& step,
                                      const FieldContext& context) {
    const std::vector<std::string_view> parts = SplitList(text, ' ');
    return parts.size() == 4 && FieldText<int>::Read(parts[0], step.rewardNeedScore, context) &&
           FieldText<ShowRewardType>::Read(parts[1], step.rewardData.rewardType, context) &&
           FieldText<int>::Read(parts[2], step.rewardData.rdKey, context) &&
           FieldText<int>::Read(parts[3], step.rewardData.rdValue, context) && step.rewardNeedScore > 0;
}

ScoreSteps::Claim ScoreSteps::SendAllAcceptAbleRewards(const std::vector<ScoreStepReward>& steps) {
    Claim claim;
    std::vector<int> keys;
    std::vector<ShowRewardData> rewards;
    for (const ScoreStepReward& step : steps) {
        if (!step.IsClaimable()) continue;
        keys.push_back(step.rewardNeedScore);
        if (step.IsRoleClip()) {
            claim.clipCount += step.rewardData.rdValue;
        } else {
            rewards.push_back(step.rewardData);
        }
    }
    SocialManager::Instance().LogEvent(
        "Game_Monopoly", Languages::Format("Hat{0}", {std::to_string(keys.empty() ? -1 : keys.back())}));
    claim.receipt =
        Settle({.source = DTLogEvent::common_source::monopolyEvent,
                .rewards = Tools::FormatRewards(rewards),
                .mark = [&] {
                    MonopolyData& board = GetMonopolyData();
                    board.hasGotStepIds.insert(board.hasGotStepIds.end(), keys.begin(), keys.end());
                    board.roleClipNum += claim.clipCount;
                }});
    return claim;
}

float ScoreSteps::FilledLength(const std::vector<ScoreStepReward>& steps, float pitch, float width) {
    const auto next = std::ranges::find_if_not(steps, &ScoreStepReward::IsReached);
    const float base = std::max(pitch * static_cast<float>(next - steps.begin()) - width / 2.0f, 0.0f);
    if (next == steps.end()) return base;
    const int last = next == steps.begin() ? 0 : std::prev(next)->rewardNeedScore;
    return base + pitch * static_cast<float>(GetMonopolyPlayerData().score - last) /
                      static_cast<float>(next->rewardNeedScore - last);
}
