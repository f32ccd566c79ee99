#pragma once

#include <string>

#include "engine/base/Describe.h"

/// The addresses of the game's own servers and of the players' community, from
/// content/services/addresses.json. While one of the first three is empty, `LocalServer` answers in its
/// place; without the others the game simply does less.
struct ServiceAddresses {
    std::string remoteSettings;  // this and the next one end with a slash
    std::string storage;
    std::string ranking;
    std::string cloudLog;  // this and the next one end without a slash
    std::string errorLog;
    std::string chatServer;  // this and the next one are used unless the remote settings name others
    std::string shareLink;
    std::string content;  // the files that the launcher downloads; ends with a slash

    /// Reads the file at the first call.
    static ServiceAddresses& Game();

    FIELDS(ServiceAddresses, remoteSettings, storage, ranking, cloudLog, errorLog, chatServer, shareLink,
           content);
};
