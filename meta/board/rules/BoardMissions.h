#pragma once

#include <cstdint>

#include "data/rewards/Deal.h"

/// The six missions of the day, by their rows in `MonopolyEventMission`. Other features count for them in the
/// save, and report to `MonopolyMissionMono::CheckMomopolyMissionAccomplish`.
namespace BoardMissions {

/// In the order in which they are listed.
enum class State { Claimable, Open, Claimed };
State StateOf(int id);

struct Progress {
    int now = 0;
    int target = 1;
    bool isMet = false;

    bool operator==(const Progress&) const = default;
};
/// As it is shown: time in minutes. Throws for an id that is no mission.
Progress Measure(int id);

/// True when it has just become claimable.
bool Accomplish(int id);
Receipt Claim(int id);

}  // namespace BoardMissions
