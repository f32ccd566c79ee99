#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>

#include "engine/base/Ref.h"
#include "engine/time/Tasks.h"
#include "tools/test_scenes/Holdings.h"

/// Looks at what random fingers bring about. What no player should see is an error in the log.
class Watcher final : public Referable {
public:
    Watcher();

    /// Compares what a window of received rewards shows with what has come into the save. Call this after
    /// every frame.
    void LookAtRewards();
    /// Lets the page in front show everything anew: nothing on it may read differently then. Takes a moment,
    /// in which nobody may touch the page.
    static Task<> LookAtPage();

private:
    /// Called before and after each price as well, which may be paid in the same money that a reward brings.
    void NoteGains();
    bool HasGained(const std::string& kind, std::int64_t amount) const;

    std::string save;
    Holdings owned;
    std::map<std::string, std::deque<std::int64_t>> gains;  // the latest ones of each kind
    Holdings shown;                                         // by the open window
};
