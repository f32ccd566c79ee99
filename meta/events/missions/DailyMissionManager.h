#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "core/Singleton.h"
#include "data/GameTypes.h"
#include "engine/base/Ref.h"

class DailyMission;
struct DailyTasks;
enum class MissionGroup;

/// The missions of the day, drawn by weight, and those of the week. The whole game reports to it.
class DailyMissionManager final : public Singleton<DailyMissionManager> {
public:
    using Missions = std::vector<std::unique_ptr<DailyMission>>;

    static constexpr int FunctionId = 210;
    static constexpr int MAX_DAILY_MISSION_COUNT = 6;
    static constexpr int MAX_AD_MISSION_COUNT = 2;
    static constexpr int MAX_PASS_MISSION_COUNT = 1;

    DailyMissionManager();
    ~DailyMissionManager() override;

    void Init();
    /// Makes the lists anew from the save, and draws those that it lacks.
    void LoadMission();
    /// A new day: counts the sign-in and draws the day's missions.
    void DynamicUpdateMission();
    /// The missions of that type have come on by so much.
    static void ReportProgress(DailyMissionType type, int increment);
    /// Its mission is never drawn again.
    static void ReportCommunityVisit();

    bool CheckDailyMissionRedDot() const;
    bool CheckWeeklyMissionRedDot() const;
    /// Either, or the chest for videos.
    bool CheckRedDot() const;

    // For the missions themselves
    /// Of the same group, and of a type that the day hasn't had; none when there is no such row.
    const DailyTasks* DrawReplacement(const DailyMission& mission);
    void UpdateDoneAllMissionProgress();
    void NotifyDMTips(const DailyMission& mission);

    Missions dmList;
    Missions weeklyList;
    std::deque<Ref<const DailyMission>> preTips;  // complete, and their banners not yet shown

private:
    void GenerateTodayMission();
    static void GenerateWeekMission();
    std::vector<const DailyTasks*> GetCandidates(MissionGroup group) const;
    void OnCloseAD(bool isWatched);

    std::vector<int> refreshExistMissionType;  // that the normal group has had today
    bool isInit = false;
};
