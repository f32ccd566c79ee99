#pragma once

#include <vector>

#include "ui/pages/BaseWindow.h"

/// Each value is the id of a row in `MonopolyEventMission`.
enum class MomopolyMissionDefine {
    None,
    Mission1,  // the game was started
    Mission2,  // time played
    Mission3,  // levels played
    Mission4,  // quick idle rewards
    Mission5,  // units that died
    Mission6,  // dungeons cleared
};

/// The tab with the board event's missions. Other features report to it.
class MonopolyMissionMono final : public BaseWindow {
public:
    static void ResetMissions();
    static void CheckMissionStates();
    /// Call this right after a mission's counter in the save was raised. True when the mission has just
    /// become claimable.
    static bool CheckMomopolyMissionAccomplish(MomopolyMissionDefine mission);

    void OnShow() override;
    /// Puts claimable missions first and claimed ones last.
    void UpdateSortOrder();

private:
    static inline std::vector<MomopolyMissionDefine> missionDefines;

    Ref<Object> missionContentObj;

    FIELDS(MonopolyMissionMono, missionContentObj);
};
REGISTER_COMPONENT(MonopolyMissionMono);
