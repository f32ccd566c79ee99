#include "meta/events/achievements/AchievementBook.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "engine/base/Log.h"
#include "meta/events/achievements/AchievementGoals.h"
#include "meta/events/achievements/RedDot_Achievement_Root.h"
#include "ui/UIEvent.h"

namespace {

const std::vector<Achievement>& AllAchievements() {
    return DataManager::Instance().GetRowDataList<Achievement>();
}

auto& SavedLayers() {
    return PlayerData::Instance().data.achievementData.achivevmentid_loopLayer_status;
}

/// Counts the layers that have the flag, up to the first one that hasn't.
int LeadingLayers(const Achievement& row, bool AccomplishedAndGot::*flag) {
    const auto* layers = SavedLayers().Find(row.id);
    int count = 0;
    for (; layers && count <= row.LoopCount; ++count) {
        const AccomplishedAndGot* layer = layers->Find(count);
        if (!layer || !(layer->*flag)) break;
    }
    return count;
}
int CompleteLayers(const Achievement& row) {
    return LeadingLayers(row, &AccomplishedAndGot::isCompeleted);
}
int ClaimedLayers(const Achievement& row) {
    return LeadingLayers(row, &AccomplishedAndGot::isGot);
}

void ReportFaults(const Achievement& row) {
    const bool isKnownKind = row.logicType >= static_cast<int>(LogicType::byId) &&
                             row.logicType < static_cast<int>(LogicType::MaxCount);
    if (!isKnownKind) LogError("Type Error");
    if (row.progressJudgement == 1 && row.LoopCount != 0) LogError("error Count");
}

void TellAchievementsChanged() {
    EventCenter::Broadcast(UIEvent::RefreshAchievement);
    RedDot_Achievement_Root::UpdateAchievementRedDot();
}

}  // namespace

void AchievementBook::MatchSavedLayers() {
    for (const Achievement& row : AllAchievements()) {
        ReportFaults(row);
        for (int layer = 0; layer <= row.LoopCount; ++layer)
            SavedLayers()[row.id][layer];
    }
}

// ---- Completing

void AchievementBook::Check(LogicType type, bool isAtEndOfBattle) {
    for (const Achievement& row : AllAchievements()) {
        if (row.logicType != static_cast<int>(type)) continue;
        if (isAtEndOfBattle || !AchievementGoals::IsAboutLoadout(row)) Check(row);
    }
}

void AchievementBook::Check(const Achievement& row) {
    if (AchievementGoals::Measure(row, GetNowCompleteJudgmentValue(row), battle).isReached) Accomplish(row);
}

void AchievementBook::CheckAllAchievements() {
    for (const Achievement& row : AllAchievements()) {
        if (!AchievementGoals::IsAboutLoadout(row)) Check(row);
    }
}

void AchievementBook::Accomplish(const Achievement& row) {
    if (CompleteLayers(row) > row.LoopCount || std::ranges::count(notYetUpdateachievements, &row) > 0) return;
    notYetUpdateachievements.push_back(&row);
}

void AchievementBook::OnFrame() {
    if (notYetUpdateachievements.empty()) return;
    for (const Achievement* row : notYetUpdateachievements) {
        const int layer = std::min(CompleteLayers(*row), row->LoopCount);
        SavedLayers()[row->id][layer].isCompeleted = true;
        Log("AccomplishAchievemnt:" + std::to_string(row->id) + "_LoopLayer" + std::to_string(layer) + "_" +
            row->desc);
    }
    notYetUpdateachievements.clear();
    TellAchievementsChanged();
}

// ---- Where they stand

float AchievementBook::GetLayerTarget(const Achievement& row, int layer) {
    return row.completeJudgmentValue + static_cast<float>(layer) * static_cast<float>(row.equalDifference);
}

float AchievementBook::GetNowCompleteJudgmentValue(const Achievement& row) {
    return GetLayerTarget(row, CompleteLayers(row));
}

AchievementBook::AchievementProgress AchievementBook::GetProgress(const Achievement& row) const {
    const int layer = std::min(ClaimedLayers(row), row.LoopCount);
    const bool isYesOrNo = row.progressJudgement == 1;
    const float target = isYesOrNo ? 1.0f : GetLayerTarget(row, layer);
    if (CompleteLayers(row) > layer) return {layer, target, target};
    return {layer,
            isYesOrNo ? 0.0f
                      : std::clamp(AchievementGoals::Measure(row, target, battle).value, 0.0f,
                                   std::max(target, 0.0f)),
            target};
}

bool AchievementBook::IsClaimable(const Achievement& row) {
    return ClaimedLayers(row) < CompleteLayers(row);
}

bool AchievementBook::isAllGotAchievement(const Achievement& row) {
    return ClaimedLayers(row) > row.LoopCount;
}

AchievementBook::Group AchievementBook::GetGroup(achievementType type) {
    Group group;
    for (const Achievement& row : AllAchievements()) {
        if (row.groupType != static_cast<int>(type)) continue;
        group.rows.push_back(&row);
        group.completeLayers += CompleteLayers(row);
        group.layers += row.LoopCount + 1;
        group.hasClaimableLayer |= IsClaimable(row);
    }
    std::ranges::stable_sort(group.rows, {}, [](const Achievement* row) {
        return IsClaimable(*row) ? 0 : isAllGotAchievement(*row) ? 2 : 1;
    });
    const std::vector<int>& opened = PlayerData::Instance().data.achievementData.hasGotAchievementType;
    group.isChestOpened = std::ranges::count(opened, static_cast<int>(type)) > 0;
    return group;
}

// ---- Claiming

ShowRewardData AchievementBook::GetReward(const Achievement& row) {
    return {static_cast<ShowRewardType>(row.rdTypeList.at(0)), row.rdValueKey.at(0), row.rdValueList.at(0)};
}

std::vector<ShowRewardData> AchievementBook::GetChestRewards(achievementType type) {
    std::vector<ShowRewardData> rewards;
    for (const auto& row : DataManager::Instance().GetRowDataList<AchievementTypeReward>()) {
        if (row.groupType == static_cast<int>(type))
            rewards = RewardsOfColumns(row.rdTypeList, row.rdValueKey, row.rdValueList);
    }
    return rewards;
}

Receipt AchievementBook::ClaimLayer(const Achievement& row) {
    const Receipt receipt = Settle({.check = [&] { return IsClaimable(row); },
                                    .rewards = {GetReward(row)},
                                    .mark = [&] { SendAccomplishedToGot(row); }});
    CheckAllAchievements();
    TellAchievementsChanged();
    return receipt;
}

void AchievementBook::SendAccomplishedToGot(const Achievement& row) {
    if (!IsClaimable(row)) return;
    const int layer = ClaimedLayers(row);
    SavedLayers()[row.id][layer].isGot = true;
}

Task<> AchievementBook::SendReward(const Achievement& row) {
    std::vector<ShowRewardData> rewards = RewardsOfColumns(row.rdTypeList, row.rdValueKey, row.rdValueList);
    std::erase_if(rewards,
                  [](const ShowRewardData& reward) { return reward.rewardType == ShowRewardType::Chest; });
    const Receipt receipt = Settle({.source = DTLogEvent::common_source::achievement, .rewards = rewards});
    co_await GameSeconds(0.1f);
    receipt.Show();
}

Receipt AchievementBook::OpenChest(achievementType type) {
    const Receipt receipt =
        Settle({.check = [&] { return GetGroup(type).IsChestReady(); },
                .rewards = GetChestRewards(type),
                .mark =
                    [&] {
                        PlayerData::Instance().data.achievementData.hasGotAchievementType.push_back(
                            static_cast<int>(type));
                    }});
    TellAchievementsChanged();
    return receipt;
}
