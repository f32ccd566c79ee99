#pragma once

#include <string>

#include "engine/base/Describe.h"

/// Where the game's own servers and its players meet: content/services/addresses.json. What is empty there is
/// not asked; the game plays on without it.
struct ServiceAddresses {
    std::string remoteSettings;  // this and the next one end with a slash
    std::string storage;
    std::string ranking;
    std::string cloudLog;  // these two end without one
    std::string errorLog;
    std::string chatServer;  // these two hold unless the remote settings name others
    std::string shareLink;

    /// Read on first use.
    static const ServiceAddresses& Game();

    FIELDS(ServiceAddresses, remoteSettings, storage, ranking, cloudLog, errorLog, chatServer, shareLink);
};
