#pragma once

#include <optional>
#include <vector>

#include "engine/base/Singleton.h"

struct MissionTasks;
struct Receipt;
struct ShowRewardData;

/// What a task measures. Each `…Limit` ends the numbers of one kind.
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
    int show_target_Progress = 0;  // the length of the last stretch, the only one that is shown

    bool IsDone() const { return m_Progress >= target_Progress; }
    int ShownProgress() const;
    int ShownTarget() const;
};

/// The chain of tasks that leads a new player through the game, one at a time. It counts nothing itself, but
/// measures the save.
class MissionTaskSystem final : public Singleton<MissionTaskSystem> {
public:
    /// Call this after every change that a task can measure. It never throws.
    static void CheckMissionProgress();
    /// Empty after the last task. The first look at a task stores where its counting begins, and the first
    /// look at a finished task shows its banner.
    std::optional<MissionTaskInfoData> UpdateCurrentMission();
    /// Grants the reward, or the contents of a chest, and goes on to the next task.
    Receipt Claim();

    static MissionTaskTypeDefine GetMissionUnDone(const MissionTaskInfoData& task);
    /// The rewards of a task. A chest comes first.
    static std::vector<ShowRewardData> GetMissionReward(const MissionTasks& row);

    std::optional<MissionTaskInfoData> missionTip;  // done, but its banner hasn't been shown

private:
    void MatchTip(const MissionTaskInfoData& task);
};
