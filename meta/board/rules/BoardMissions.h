#pragma once

#include <cstdint>

#include "data/rewards/Deal.h"

/// The six missions of the day, by the ids of their rows in `MonopolyEventMission`. Other features count for
/// them in the save and then call `MonopolyMissionMono::CheckMomopolyMissionAccomplish`.
namespace BoardMissions {

/// The values are in the order of the list.
enum class State { Claimable, Open, Claimed };
State StateOf(int id);

struct Progress {
    int now = 0;
    int target = 1;
    bool isMet = false;

    bool operator==(const Progress&) const = default;
};
/// The progress as it is shown, with times in minutes. Throws for an id that is no mission.
Progress Measure(int id);

/// Completes the mission if its target is reached. True when it has just become claimable.
bool Accomplish(int id);
Receipt Claim(int id);

}  // namespace BoardMissions
