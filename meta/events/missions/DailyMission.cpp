#include "meta/events/missions/DailyMission.h"

#include <algorithm>

#include "core/time/TimerSvc.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/MissionSheets.h"
#include "engine/base/Log.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/missions/RedDot_MenuDailyMission_Root.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "services/facade/SocialManager.h"

DailyMissionType DailyMission::Type() const {
    return static_cast<DailyMissionType>(row->missionType);
}

MissionGroup DailyMission::Group() const {
    return static_cast<MissionGroup>(row->missionGroup);
}

std::vector<ShowRewardData> DailyMission::RewardList() const {
    std::vector<ShowRewardData> rewards = RewardsOfColumns(row->rdTypeList, row->rdKeyList, row->rdValueKey);
    if (BattlePassSystem::Instance().IsUnLockPass())
        rewards.emplace_back(ShowRewardType::PassExp, 0, row->passExp);
    return rewards;
}

bool DailyMission::IsChestReward() const {
    return std::ranges::count(RewardList(), ShowRewardType::Chest, &ShowRewardData::rewardType) > 0;
}

int DailyMission::GetChestId() const {
    const std::vector<ShowRewardData> rewards = RewardList();
    const auto chest = std::ranges::find(rewards, ShowRewardType::Chest, &ShowRewardData::rewardType);
    if (chest != rewards.end()) return chest->rdKey;
    LogError("当前每日任务奖励中无宝箱!");
    return 0;
}

// ---- Where it stands

DailyMissionStruct* DailyMission::FindEntry() const {
    DailyMissionData& record = PlayerData::Instance().data.dailyMission;
    auto& entries = Group() == MissionGroup::Weekly ? record.weekMissionStructs : record.dailyMissionStructs;
    return place < entries.size() && entries[place].sheetId == row->id ? &entries[place] : nullptr;
}

int DailyMission::CurCount() const {
    const DailyMissionStruct* entry = FindEntry();
    return entry ? entry->curCount : 0;
}

int DailyMission::DestinationCount() const {
    if (Type() != DailyMissionType::DoneAllMission) return row->destination;
    return static_cast<int>(DailyMissionManager::Instance().dmList.size()) -
           2;  // without this mission and that of the pass
}

bool DailyMission::IsSendReward() const {
    const DailyMissionStruct* entry = FindEntry();
    return !entry || entry->isSRD;
}

bool DailyMission::IsOffered() const {
    return Group() != MissionGroup::Pass || BattlePassSystem::Instance().IsUnLockPass();
}

bool DailyMission::IsPaid() const {
    return Group() != MissionGroup::Pass || BattlePassSystem::Instance().IsGoldPass();
}

bool DailyMission::CanChange() const {
    const DailyMissionStruct* entry = FindEntry();
    return entry && !entry->isRH && IsPaid() && TimerSvc::CheckServerTime() && !IsComplete() &&
           Group() != MissionGroup::Weekly;
}

int DailyMission::WeightInUIpanel() const {
    if (IsSendReward()) return -1048575;
    const int ofType = Type() == DailyMissionType::BindingGoogle ? 4095
                       : Type() == DailyMissionType::JoinDiscord ? 255
                                                                 : 0;
    return (IsComplete() ? 65535 : 0) + ofType + row->missionGroup;
}

// ---- What happens to it

bool DailyMission::AddProgress(int increment) {
    if (increment <= 0 || IsComplete() || !IsOffered()) return false;
    DailyMissionStruct* entry = FindEntry();
    if (!entry) return false;
    entry->curCount += std::min(increment, DestinationCount() - entry->curCount);
    if (IsComplete()) Complete();
    OnDataChange();
    return true;
}

void DailyMission::Complete() {
    if (Type() != DailyMissionType::LoginGame) DailyMissionManager::Instance().NotifyDMTips(*this);
    OnComplete();
    RedDot_MenuDailyMission_Root::UpdateMissions();
    const std::string id = std::to_string(row->id);
    SocialManager::Instance().LogEvent("Game_Task", "Daliytask_Task" + id);
    SocialManager::Instance().LogEvent_DIC("daily_task", {{"dtask_id", id}, {"dtask_type", "normal"}});
    if (row->dailyType == 0) AchievementSystem::ReportCount(AchievementSystem::Counter::dailyMission);
    if (row->dailyType == 1) AchievementSystem::ReportCount(AchievementSystem::Counter::weekMission);
}

bool DailyMission::Change() {
    DailyMissionManager& manager = DailyMissionManager::Instance();
    DailyMissionStruct* entry = FindEntry();
    const DailyTasks* other = entry ? manager.DrawReplacement(*this) : nullptr;
    if (!other) return false;
    row = other;
    *entry = {.sheetId = row->id, .isRH = true};
    manager.UpdateDoneAllMissionProgress();
    PlayerData::Instance().Save();
    OnDataChange();
    return true;
}

DailyMission::Claim DailyMission::SendReward() {
    if (IsSendReward()) {
        LogWarning("mission " + std::to_string(row->id) + " 奖励发放重复");
        return {};
    }
    std::vector<ShowRewardData> rewards = RewardList();
    std::erase_if(rewards,
                  [](const ShowRewardData& reward) { return reward.rewardType == ShowRewardType::Chest; });
    Claim claim;
    const auto mark = [this] {
        FindEntry()->isSRD = true;
        if (Type() == DailyMissionType::BindingGoogle)
            PlayerData::Instance().data.bindingGoogleMission = true;
    };
    const auto follow = [&] {
        if (IsChestReward())
            claim.chest = Settle({.source = DTLogEvent::common_source::chest,
                                  .rewards = Tools::GetChestRewardByShopSheetId(GetChestId())});
        if (Group() != MissionGroup::Pass)
            DailyMissionManager::ReportProgress(DailyMissionType::DoneAllMission, 1);
    };
    claim.rewards = Settle({.source = DTLogEvent::common_source::dailymission,
                            .check = [this] { return IsReportRedDot(); },
                            .rewards = rewards,
                            .mark = mark,
                            .afterGrant = follow});
    RedDot_MenuDailyMission_Root::UpdateMissions();
    OnDataChange();
    return claim;
}

Receipt DailyMission::SendAgain(const Receipt& claimed) {
    std::vector<ShowRewardData> rewards = claimed.rewards;
    std::erase_if(rewards, [](const ShowRewardData& reward) {
        return reward.rewardType == ShowRewardType::DailyScore ||
               reward.rewardType == ShowRewardType::WeekScore;
    });
    return Settle({.source = DTLogEvent::common_source::dailymission, .rewards = rewards});
}
