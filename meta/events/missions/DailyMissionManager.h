#pragma once

#include "core/Singleton.h"
#include "data/GameTypes.h"

/// The missions of the day and of the week.
class DailyMissionManager final : public Singleton<DailyMissionManager> {
public:
    void Init();
    /// Another save has taken the place of the old one.
    void LoadMission();
    /// A new day: counts the sign-in and draws the day's missions.
    void DynamicUpdateMission();
    /// The missions of that type have come on by so much.
    static void ReportProgress(DailyMissionType type, int increment);
};
