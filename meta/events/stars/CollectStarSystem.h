#pragma once

#include <vector>

#include "core/Tools.h"
#include "data/rewards/Deal.h"

struct CollectChapterStars;
struct CollectStars;

/// Players who win every star of a chapter may open its chest; there is one for each difficulty. The stars of
/// all chapters together reach milestones.
namespace CollectStarSystem {

/// Takes over the milestones that were claimed in older saves.
void FixCollectStarData();

/// Returns null when there is no such chest.
const CollectChapterStars* GetChapterDifficultyReward(int chapterId, int difficulty);
/// `None` when there is no chest, or no level whose stars fill it.
ShowRewardItemState GetRewardInfoState(int chapterId, int difficulty);
/// The map shows one chest of a chapter at a time: that of the easiest difficulty whose chest isn't opened
/// yet.
int DifficultyToFill(int chapterId);
/// Grants the contents of the chest, once, and returns them. Returns nothing when the chest can't be claimed.
std::vector<ShowRewardData> ClaimChapterChest(int chapterId, int difficulty);

int CalcTotalStar();
ShowRewardItemState GetMilestoneState(const CollectStars& milestone);
bool HasClaimableMilestone();
/// The rewards as the row names them, with the chest still closed.
std::vector<ShowRewardData> GetMilestoneRewards(const CollectStars& milestone);
/// The receipt has the contents of the chest.
Receipt ClaimMilestone(const CollectStars& milestone);
/// Grants what the claim has brought once more. Called after a video.
Receipt DoubleMilestone(const CollectStars& milestone, const Receipt& claimed);

}  // namespace CollectStarSystem
