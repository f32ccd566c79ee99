#pragma once

#include <string>

#include "engine/base/Describe.h"

/// Where the game's own servers and its players meet: content/services/addresses.json. The first three are
/// answered by `LocalServer` while they are empty; the game plays on without the others.
struct ServiceAddresses {
    std::string remoteSettings;  // this and the next one end with a slash
    std::string storage;
    std::string ranking;
    std::string cloudLog;  // these two end without one
    std::string errorLog;
    std::string chatServer;  // these two hold unless the remote settings name others
    std::string shareLink;
    std::string content;  // that the launcher downloads; ends with a slash

    /// Read on first use.
    static ServiceAddresses& Game();

    FIELDS(ServiceAddresses, remoteSettings, storage, ranking, cloudLog, errorLog, chatServer, shareLink,
           content);
};
