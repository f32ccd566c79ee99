#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "data/GameTypes.h"
#include "engine/base/Ref.h"
#include "engine/base/Singleton.h"

class DailyMission;
struct DailyTasks;
enum class MissionGroup;

/// The missions of the day, which are drawn by weight, and those of the week. The whole game reports progress
/// to it.
class DailyMissionManager final : public Singleton<DailyMissionManager> {
public:
    using Missions = std::vector<std::unique_ptr<DailyMission>>;

    static constexpr int MAX_DAILY_MISSION_COUNT = 6;
    static constexpr int MAX_AD_MISSION_COUNT = 2;
    static constexpr int MAX_PASS_MISSION_COUNT = 1;

    DailyMissionManager();
    ~DailyMissionManager() override;

    void Init();
    /// Makes the lists anew from the save, and draws missions when the save has none.
    void LoadMission();
    /// Called on a new day: counts the sign-in and draws the day's missions.
    void DynamicUpdateMission();
    /// Adds progress to all missions of this type.
    static void ReportProgress(DailyMissionType type, int increment);
    /// Called after a visit to the community. The mission that asks for it is never drawn again.
    static void ReportCommunityVisit();

    bool CheckDailyMissionRedDot() const;
    bool CheckWeeklyMissionRedDot() const;
    /// Whether a mission of the day or the week, or the chest for videos, can be claimed.
    bool CheckRedDot() const;

    // These are called by the missions themselves.

    /// Draws a mission of the same group and of a type that the day hasn't had. Null when there is none.
    const DailyTasks* DrawReplacement(const DailyMission& mission);
    void UpdateDoneAllMissionProgress();
    void NotifyDMTips(const DailyMission& mission);

    Missions dmList;
    Missions weeklyList;
    std::deque<Ref<const DailyMission>> preTips;  // complete, but their banners haven't been shown

private:
    void GenerateTodayMission();
    static void GenerateWeekMission();
    std::vector<const DailyTasks*> GetCandidates(MissionGroup group) const;
    void OnCloseAD(bool isWatched);

    std::vector<int> refreshExistMissionType;  // types that the normal group has had today
    bool isInit = false;
};
