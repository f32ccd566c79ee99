#pragma once

#include <vector>

#include "ui/pages/BaseWindow.h"

/// Each is the id of its row in `MonopolyEventMission`.
enum class MomopolyMissionDefine {
    None,
    Mission1,  // the game was started
    Mission2,  // time played
    Mission3,  // levels played
    Mission4,  // quick idle rewards
    Mission5,  // units that died
    Mission6,  // dungeons cleared
};

/// The tab of the board event's missions, and where other features report to them.
class MonopolyMissionMono final : public BaseWindow {
public:
    static void ResetMissions();
    static void CheckMissionStates();
    /// Right after the mission's counter in the save has been raised. True when it has just become claimable.
    static bool CheckMomopolyMissionAccomplish(MomopolyMissionDefine mission);

    void OnShow() override;
    /// What can be claimed comes first, what was claimed last.
    void UpdateSortOrder();

private:
    static inline std::vector<MomopolyMissionDefine> missionDefines;

    Ref<Object> missionContentObj;

    FIELDS(MonopolyMissionMono, missionContentObj);
};
REGISTER_COMPONENT(MonopolyMissionMono);
