#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/rewards/Deal.h"
#include "engine/base/FieldText.h"

/// A prize for reaching a score. Templates write it as "score type key amount", and separate several by
/// commas.
struct ScoreStepReward {
    int rewardNeedScore = 0;  // also identifies the step in the save
    ShowRewardData rewardData;

    bool IsRoleClip() const { return rewardData.rewardType == ShowRewardType::MonopolyRoleClip; }
    bool IsReached() const;
    bool IsClaimed() const;
    bool IsClaimable() const { return IsReached() && !IsClaimed(); }

    bool operator==(const ScoreStepReward&) const = default;
};
template <>
struct FieldText<ScoreStepReward> : CopiedPlainly<ScoreStepReward> {
    static std::string Write(const ScoreStepReward& step);
    static bool Read(std::string_view text, ScoreStepReward& step, const FieldContext& context);
};

/// All functions expect the steps by rising score.
namespace ScoreSteps {

struct Claim {
    Receipt receipt;
    int clipCount = 0;  // pieces of the hero, which are not on the receipt
};
/// Claims every step that is reached and not yet claimed.
Claim SendAllAcceptAbleRewards(const std::vector<ScoreStepReward>& steps);

/// The length of the bar's filled part, in page units. The steps are `width` wide and `pitch` apart.
float FilledLength(const std::vector<ScoreStepReward>& steps, float pitch, float width);

}  // namespace ScoreSteps
