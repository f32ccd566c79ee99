#include "meta/events/tasks/MissionTaskSystem.h"

#include <algorithm>

#include "core/delog.h"
#include "data/rewards/Deal.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/scene/Guarded.h"
#include "menu/MenuView.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/missions/DailyMissionTips.h"
#include "services/facade/SocialManager.h"

namespace {

int CalcTrapLv() {
    const PlayerData& player = PlayerData::Instance();
    int levels = 0;
    for (const auto& [trap, level] : player.data.trapLv)
        levels += player.HasTrap(trap) ? std::max(level - 1, 0) : 0;
    return levels;
}

/// Counts the owned traps whose cards begin with this grade or a higher one.
int CalcTrapGrade(int grade) {
    return static_cast<int>(
        std::ranges::count_if(PlayerData::Instance().data.cardCollection, [grade](TrapType trap) {
            const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trap);
            return row && row->cardQuality >= grade;
        }));
}

int CalcRoleLevel() {
    int levels = 0;
    for (const auto& [type, hero] : PlayerData::Instance().data.roleDatas)
        levels += hero.Lv - 1;
    return levels;
}

int CalcRoleSkillLv() {
    int levels = 0;
    for (const auto& [type, hero] : PlayerData::Instance().data.roleDatas) {
        for (const auto& [skill, level] : hero.skillLv)
            levels += std::max(level - 1, 0);
    }
    return levels;
}

int CalcChestOpenCount() {
    int opened = 0;
    for (const auto& [shopRow, chest] : PlayerData::Instance().data.chestOpenRecord) {
        if (shopRow >= 11541 && shopRow <= 11544) opened += chest.chestCount;
    }
    return opened;
}

/// The progress of a task that counts from where the player stands. It is done when the player has gained the
/// number that the task shows, or has reached its total, whichever comes first.
int FixMissionProgress(const MissionTasks& row, int value) {
    const int base = row.taskParam1 - row.showTarget;
    int& start = PlayerData::Instance().data.missionTaskData.missionStartProgress;
    if (start == -1) start = std::min(value, base);
    return base + value - start;
}

MissionTaskInfoData Evaluate(const MissionTasks& row) {
    const auto type = static_cast<MissionTaskDefine>(row.missionType);
    const auto gained = [&](int value) {
        return MissionTaskInfoData{&row, type, FixMissionProgress(row, value), row.taskParam1,
                                   row.showTarget};
    };
    switch (type) {
        case MissionTaskDefine::MissionLevel:
            return {&row, type, Campaign::StarsOf(row.passLevel) > 0 ? 1 : 0, 1, 1};
        case MissionTaskDefine::MissionLevelTotalStar:
            return {&row, type, PlayerData::Instance().data.StarCount(), row.starNum,
                    row.starNum != 0 ? row.starNum : row.showTarget};
        case MissionTaskDefine::MissionLevelThreeStar:
            return {&row, type, Campaign::StarsOf(row.passLevel), Campaign::FullStars, Campaign::FullStars};
        case MissionTaskDefine::TrapLevel:
            return gained(CalcTrapLv());
        case MissionTaskDefine::TrapGrade:
            return {&row, type, CalcTrapGrade(row.taskParam2), row.taskParam2, row.showTarget};
        case MissionTaskDefine::TrapCount:
            return {&row, type, CalcTrapGrade(0), row.taskParam1, row.showTarget};
        case MissionTaskDefine::RoleLevel:
            return gained(CalcRoleLevel());
        case MissionTaskDefine::RoleSkillLevel:
            return gained(CalcRoleSkillLv());
        case MissionTaskDefine::TalentLevel:
            return gained(PlayerData::Instance().data.talentCost);
        case MissionTaskDefine::OpenChest:
            return gained(CalcChestOpenCount());
        default:
            return {&row, type, 0, 0, row.showTarget};
    }
}

}  // namespace

int MissionTaskInfoData::ShownProgress() const {
    return std::max(
        show_target_Progress >= 1 ? m_Progress + show_target_Progress - target_Progress : m_Progress, 0);
}

int MissionTaskInfoData::ShownTarget() const {
    return std::max(show_target_Progress >= 1 ? show_target_Progress : target_Progress, 1);
}

void MissionTaskSystem::CheckMissionProgress() {
    CallGuarded(std::string_view("主线刷新异常"), [] { Instance().UpdateCurrentMission(); });
}

std::optional<MissionTaskInfoData> MissionTaskSystem::UpdateCurrentMission() {
    const auto* row =
        DataManager::Instance().GetData<MissionTasks>(PlayerData::Instance().data.missionTaskId);
    if (!row) return std::nullopt;
    if (row->missionType == 0) {
        delog::ColorLog(LogColor::Red, "任务类型判断错误,此任务id无类型:" + std::to_string(row->id));
        return std::nullopt;
    }
    const MissionTaskInfoData task = Evaluate(*row);
    MatchTip(task);
    return task;
}

void MissionTaskSystem::MatchTip(const MissionTaskInfoData& task) {
    PlayerData& player = PlayerData::Instance();
    int& firstUntold = player.data.missionTaskData.MissionTaskShowId;
    firstUntold = std::max(firstUntold, task.mission->id);
    if (firstUntold != task.mission->id || !task.IsDone()) return;
    ++firstUntold;
    player.Save();
    missionTip = task;
    const MenuView* home = MenuView::Find();
    if (!home || !home->IsOnlyShowMenu()) DailyMissionTips::Open();  // at home the task bar shows it
}

Receipt MissionTaskSystem::Claim() {
    const std::optional<MissionTaskInfoData> task = UpdateCurrentMission();
    if (!task || !task->IsDone()) return {};
    const MissionTasks& row = *task->mission;
    const std::string id = std::to_string(row.id);
    SocialManager::Instance().LogEvent("Game_Task", "Maintask_Task" + id);
    SocialManager::Instance().LogEvent_DIC("maintask_task", {{"mtask_id", id}});

    PlayerDataStruct& save = PlayerData::Instance().data;
    const auto forgetStart = [&save] { save.missionTaskData.missionStartProgress = -1; };
    const bool isChest = row.rewardChestId >= 1;
    missionTip.reset();  // the banner would come too late now
    return Settle(
        {.source = isChest ? DTLogEvent::common_source::chest : DTLogEvent::common_source::missionTask,
         .rewards = isChest ? Tools::GetChestRewardByShopSheetId(row.rewardChestId) : GetMissionReward(row),
         .mark =
             [&] {
                 ++save.missionTaskId;
                 forgetStart();
             },
         .afterGrant = forgetStart});  // a granted card may have set it for the next task
}

MissionTaskTypeDefine MissionTaskSystem::GetMissionUnDone(const MissionTaskInfoData& task) {
    constexpr std::pair<MissionTaskDefine, MissionTaskTypeDefine> bands[] = {
        {MissionTaskDefine::MissionLevelLimit, MissionTaskTypeDefine::MissionLevel},
        {MissionTaskDefine::TrapLimit, MissionTaskTypeDefine::Trap},
        {MissionTaskDefine::RoleLimit, MissionTaskTypeDefine::Role},
        {MissionTaskDefine::TalentLimit, MissionTaskTypeDefine::Talent},
        {MissionTaskDefine::ShopLimit, MissionTaskTypeDefine::Shop}};
    for (const auto& [limit, place] : bands) {
        if (task.type <= limit) return place;
    }
    return MissionTaskTypeDefine::MissionLevel;
}

std::vector<ShowRewardData> MissionTaskSystem::GetMissionReward(const MissionTasks& row) {
    std::vector<ShowRewardData> rewards;
    if (row.rewardChestId >= 1) rewards.emplace_back(ShowRewardType::Chest, row.rewardChestId, 1);
    if (row.chestKey >= 1) {
        rewards.emplace_back(ShowRewardType::ChestKey, row.chestKey, 1);
    } else if (row.diamondNum >= 1) {
        rewards.emplace_back(ShowRewardType::Gem, 1, row.diamondNum);
    } else {
        rewards.emplace_back(ShowRewardType::Gold, 0, row.goldNum);
    }
    return rewards;
}
