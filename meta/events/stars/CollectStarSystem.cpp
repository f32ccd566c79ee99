#include "meta/events/stars/CollectStarSystem.h"

#include <ranges>

#include "data/rewards/Deal.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "menu/campaign/Campaign.h"
#include "services/facade/SocialManager.h"

void CollectStarSystem::FixCollectStarData() {
    PlayerData& player = PlayerData::Instance();
    auto& milestones = player.data.collectStarSystemData.collectStarDic;
    for (const auto& [milestone, isClaimed] : player.data.collectStarData) {
        if (!milestones.Has(milestone)) milestones[milestone].isGet = isClaimed == 1;
    }
    player.Save();
}

const CollectChapterStars* CollectStarSystem::GetChapterDifficultyReward(int chapterId, int difficulty) {
    const auto& rows = DataManager::Instance().GetRowDataList<CollectChapterStars>();
    const auto latestFirst = rows | std::views::reverse;
    const auto found = std::ranges::find_if(latestFirst, [&](const CollectChapterStars& row) {
        return row.chapterId == chapterId && row.chapterDifficulty == difficulty;
    });
    return found == latestFirst.end() ? nullptr : &*found;
}

ShowRewardItemState CollectStarSystem::GetRewardInfoState(int chapterId, int difficulty) {
    const int most = Campaign::StarMaximumOfChapter(chapterId, difficulty);
    if (most == 0 || !GetChapterDifficultyReward(chapterId, difficulty)) return ShowRewardItemState::None;
    const auto* claims = PlayerData::Instance().data.collectChapterStarData.Find(chapterId);
    const int* claim = claims ? claims->Find(difficulty) : nullptr;
    if (claim && *claim == 1) return ShowRewardItemState::Done;
    const bool isFull = Campaign::StarsOfChapter(chapterId, difficulty) == most;
    return isFull ? ShowRewardItemState::Claim : ShowRewardItemState::Lock;
}

std::vector<ShowRewardData> CollectStarSystem::ClaimChapterChest(int chapterId, int difficulty) {
    const Receipt receipt = Settle({
        .source = DTLogEvent::common_source::chest,
        .check = [&] { return GetRewardInfoState(chapterId, difficulty) == ShowRewardItemState::Claim; },
        .draw =
            [&] {
                return Tools::GetChestRewardByShopSheetId(
                    GetChapterDifficultyReward(chapterId, difficulty)->chest);
            },
        .mark = [&] { PlayerData::Instance().data.collectChapterStarData[chapterId][difficulty] = 1; },
    });
    if (!receipt) return {};
    SocialManager::Instance().LogEvent("Game_CollectStar", "inchapter_chapter" + std::to_string(chapterId) +
                                                               "_difficulty" + std::to_string(difficulty));
    return receipt.rewards;
}
