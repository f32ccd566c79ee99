#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/rewards/Deal.h"
#include "engine/base/FieldText.h"

/// A prize for reaching a score. In templates "score type key amount"; several are separated by commas.
struct ScoreStepReward {
    int rewardNeedScore = 0;  // by which the save knows the step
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

/// The steps are listed by rising score.
namespace ScoreSteps {

struct Claim {
    Receipt receipt;
    int clipCount = 0;  // pieces of the hero, which are not on the receipt
};
/// Takes every step that is reached.
Claim SendAllAcceptAbleRewards(const std::vector<ScoreStepReward>& steps);

/// How far the bar is filled, in page units, when its steps are `width` wide and `pitch` apart.
float FilledLength(const std::vector<ScoreStepReward>& steps, float pitch, float width);

}  // namespace ScoreSteps
