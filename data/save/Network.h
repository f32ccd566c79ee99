#pragma once

#include <string>

#include "engine/time/Tasks.h"

/// Copies the save to the storage server, and to the player's document in the cloud. Nobody waits for it;
/// what doesn't get through is sent whole the next time.
class Network {
public:
    static Task<> Save();

    static inline std::string serverUrl;  // ends with a slash; without one nothing is sent
    static inline std::string openid;
    static constexpr auto appName = "vendrel";
    static constexpr auto gameId = "vendrel";
    static constexpr auto channel = "google";
};
