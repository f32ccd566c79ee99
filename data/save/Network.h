#pragma once

#include <functional>
#include <string>

#include "engine/time/Tasks.h"

/// Copies the save to the storage server, and to the player's document in the cloud. Nobody waits for it;
/// what doesn't get through is sent whole the next time.
class Network {
public:
    static Task<> Save();
    /// Fetches the server's copy, and takes it over when it is newer or further on. `over` is told whether
    /// there was one. Gives up for good after three requests that failed.
    static Task<> Load(std::function<void(bool)> over);

    static inline std::string serverUrl;  // ends with a slash; without one nothing is sent
    static inline std::string openid;
    static constexpr auto appName = "vendrel";
    static constexpr auto gameId = "vendrel";
    static constexpr auto channel = "google";
    static inline int reConnectCount = 0;
};
