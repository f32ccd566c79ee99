#pragma once

#include "engine/system/Http.h"

/// Answers inside the program what the game would ask its own servers: remote settings, mail, storage and
/// rankings. The clients talk to it exactly as they talk to a real server.
namespace LocalServer {

/// Is used instead of a server's address that is not set.
constexpr auto Address = "local://game";

HttpReply Answer(const HttpRequest& request);

}  // namespace LocalServer
