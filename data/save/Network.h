#pragma once

#include <functional>
#include <string>

#include "engine/time/Tasks.h"

/// Copies the save to the storage server, and to the player's document in the cloud. The game doesn't wait
/// for it; a copy that fails is made up for by the next one, which is always whole.
class Network {
public:
    static Task<> Save();
    /// Fetches the server's copy, and takes it over when it is newer or when its player has got further.
    /// `over` receives whether the server answered properly. After three failed requests it doesn't try
    /// again.
    static Task<> Load(std::function<void(bool)> over);

    static inline std::string serverUrl;  // ends with a slash; when empty, nothing is sent
    static inline std::string openid;
    static constexpr auto appName = "vendrel";
    static constexpr auto gameId = "vendrel";
    static constexpr auto channel = "google";
    static inline int reConnectCount = 0;
};
