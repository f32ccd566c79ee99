#pragma once

#include <vector>

#include "core/Tools.h"
#include "data/rewards/ShowRewardData.h"

struct CollectChapterStars;

/// Whoever wins every star of a chapter may open its chest, one for each difficulty.
namespace CollectStarSystem {

/// Takes over what older saves say about claimed milestones.
void FixCollectStarData();

/// None when there is no such chest.
const CollectChapterStars* GetChapterDifficultyReward(int chapterId, int difficulty);
/// `None`: there is no chest, or no level that fills it.
ShowRewardItemState GetRewardInfoState(int chapterId, int difficulty);
/// Gives what is in the chest, once, and answers with it; with nothing while it can't be claimed.
std::vector<ShowRewardData> ClaimChapterChest(int chapterId, int difficulty);

}  // namespace CollectStarSystem
