#pragma once

#include <optional>
#include <vector>

#include "core/Singleton.h"

struct MissionTasks;
struct Receipt;
struct ShowRewardData;

/// What a task measures. The limits end the bands.
enum class MissionTaskDefine {
    None = 0,
    MissionLevel = 1001,
    MissionLevelTotalStar,
    MissionLevelThreeStar,
    MissionLevelLimit,
    TrapLevel = 2001,
    TrapGrade,
    TrapCount,
    TrapLimit,
    RoleLevel = 3001,
    RoleSkillLevel,
    RoleLimit,
    TalentLevel = 4001,
    TalentLimit,
    OpenChest = 5001,
    ShopLimit,
};
/// Where a task is done.
enum class MissionTaskTypeDefine { MissionLevel, Trap, Role, Talent, Shop };

/// How far a task has come.
struct MissionTaskInfoData {
    const MissionTasks* mission = nullptr;
    MissionTaskDefine type = MissionTaskDefine::None;
    int m_Progress = 0;
    int target_Progress = 0;
    int show_target_Progress = 0;  // the last stretch, which is all that the player is shown

    bool IsDone() const { return m_Progress >= target_Progress; }
    int ShownProgress() const;
    int ShownTarget() const;
};

/// The chain of tasks that leads a new player through the game, one at a time. It counts nothing itself: it
/// measures the save.
class MissionTaskSystem final : public Singleton<MissionTaskSystem> {
public:
    /// After every change that a task can measure. Never throws.
    static void CheckMissionProgress();
    /// None after the last task. The first look at a task fixes where its counting begins, and the first that
    /// finds it done raises its banner.
    std::optional<MissionTaskInfoData> UpdateCurrentMission();
    /// Gives the reward, or what is in the chest, and goes on to the next task.
    Receipt Claim();

    static MissionTaskTypeDefine GetMissionUnDone(const MissionTaskInfoData& task);
    /// A chest comes first.
    static std::vector<ShowRewardData> GetMissionReward(const MissionTasks& row);

    std::optional<MissionTaskInfoData> missionTip;  // done, and its banner not yet shown

private:
    void MatchTip(const MissionTaskInfoData& task);
};
