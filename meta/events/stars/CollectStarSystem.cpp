#include "meta/events/stars/CollectStarSystem.h"

#include <algorithm>
#include <ranges>

#include "data/rewards/Deal.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "meta/campaign/Campaign.h"
#include "meta/shop/goods/Goods.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotSystem.h"

namespace {

OrderedMap<int, CollectStarData>& MilestoneClaims() {
    return PlayerData::Instance().data.collectStarSystemData.collectStarDic;
}

void LogMilestoneGrant(const CollectStars& milestone) {
    SocialManager::Instance().LogEvent_DIC("stars", {{"stars_level", std::to_string(milestone.id)}});
}

}  // namespace

void CollectStarSystem::FixCollectStarData() {
    PlayerData& player = PlayerData::Instance();
    auto& milestones = MilestoneClaims();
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

int CollectStarSystem::DifficultyToFill(int chapterId) {
    constexpr int Hardest = 3;
    int difficulty = 1;
    while (difficulty < Hardest && GetRewardInfoState(chapterId, difficulty) == ShowRewardItemState::Done)
        ++difficulty;
    return difficulty;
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

int CollectStarSystem::CalcTotalStar() {
    return PlayerData::Instance().data.StarCount();
}

ShowRewardItemState CollectStarSystem::GetMilestoneState(const CollectStars& milestone) {
    if (CalcTotalStar() < milestone.star) return ShowRewardItemState::Lock;
    const CollectStarData* claim = MilestoneClaims().Find(milestone.id);
    return claim && claim->isGet ? ShowRewardItemState::Done : ShowRewardItemState::Claim;
}

bool CollectStarSystem::HasClaimableMilestone() {
    return std::ranges::count(DataManager::Instance().GetRowDataList<CollectStars>(),
                              ShowRewardItemState::Claim, GetMilestoneState) > 0;
}

std::vector<ShowRewardData> CollectStarSystem::GetMilestoneRewards(const CollectStars& milestone) {
    std::vector<ShowRewardData> rewards;
    if (milestone.chest > 0) rewards.emplace_back(ShowRewardType::Chest, milestone.chest, 1);
    if (milestone.gem > 0) rewards.emplace_back(ShowRewardType::Gem, 0, milestone.gem);
    if (milestone.gold > 0) rewards.emplace_back(ShowRewardType::Gold, 0, milestone.gold);
    if (milestone.power > 0) rewards.emplace_back(ShowRewardType::Power, 0, milestone.power);
    if (milestone.chestKey > 0) rewards.emplace_back(ShowRewardType::ChestKey, milestone.chestKey, 1);
    return rewards;
}

Receipt CollectStarSystem::ClaimMilestone(const CollectStars& milestone) {
    const Receipt receipt = Settle({
        .source = DTLogEvent::common_source::collectStarsItem,
        .check = [&] { return GetMilestoneState(milestone) == ShowRewardItemState::Claim; },
        .draw = [&] { return Goods::OpenTotalRewards(GetMilestoneRewards(milestone)); },
        .mark = [&] { MilestoneClaims()[milestone.id].isGet = true; },
    });
    if (!receipt) return receipt;
    LogMilestoneGrant(milestone);
    RedDotSystem::Instance().UpdateRedDotState("Menu_Star_Root");
    SocialManager::Instance().LogEvent("Game_CollectStar", "main_star" + std::to_string(milestone.star));
    return receipt;
}

Receipt CollectStarSystem::DoubleMilestone(const CollectStars& milestone, const Receipt& claimed) {
    const Receipt receipt = Settle({
        .source = DTLogEvent::common_source::collectStarsItem,
        .check =
            [&] {
                const CollectStarData* claim = MilestoneClaims().Find(milestone.id);
                return claim && !claim->isVideo;
            },
        .rewards = claimed.rewards,
        .mark = [&] { MilestoneClaims()[milestone.id].isVideo = true; },
    });
    if (receipt) LogMilestoneGrant(milestone);
    const std::string id = std::to_string(milestone.id);
    SocialManager::Instance().LogEvent("Game_CollectStar", "mainADdoublereward_star" + id);
    SocialManager::Instance().LogEvent_DIC("game_collectstar", {{"main_ad_doublereward_star", id}});
    return receipt;
}
