#pragma once

enum class MomopolyMissionDefine {
    None,
    Mission1,  // the game was started
    Mission2,  // time played
    Mission3,  // levels played
    Mission4,  // quick idle rewards
    Mission5,  // units that died
    Mission6,  // dungeons cleared
};

/// The board event's missions of the day.
class MonopolyMissionMono final {
public:
    static void ResetMissions();
    static void CheckMissionStates();
    /// Right after the mission's counter in the save has been raised.
    static bool CheckMomopolyMissionAccomplish(MomopolyMissionDefine mission);
};
