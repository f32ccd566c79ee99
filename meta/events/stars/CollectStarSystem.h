#pragma once

#include <vector>

#include "core/Tools.h"
#include "data/rewards/Deal.h"

struct CollectChapterStars;
struct CollectStars;

/// Whoever wins every star of a chapter may open its chest, one for each difficulty; the stars of all
/// chapters together reach milestones.
namespace CollectStarSystem {

/// Takes over what older saves say about claimed milestones.
void FixCollectStarData();

/// None when there is no such chest.
const CollectChapterStars* GetChapterDifficultyReward(int chapterId, int difficulty);
/// `None`: there is no chest, or no level that fills it.
ShowRewardItemState GetRewardInfoState(int chapterId, int difficulty);
/// Gives what is in the chest, once, and answers with it; with nothing while it can't be claimed.
std::vector<ShowRewardData> ClaimChapterChest(int chapterId, int difficulty);

int CalcTotalStar();
ShowRewardItemState GetMilestoneState(const CollectStars& milestone);
bool HasClaimableMilestone();
/// As its row shows them, the chest still closed.
std::vector<ShowRewardData> GetMilestoneRewards(const CollectStars& milestone);
/// Its chest is opened into the receipt.
Receipt ClaimMilestone(const CollectStars& milestone);
/// After a video: what the claim has brought, once more.
Receipt DoubleMilestone(const CollectStars& milestone, const Receipt& claimed);

}  // namespace CollectStarSystem
