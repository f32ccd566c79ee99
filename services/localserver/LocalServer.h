#pragma once

#include "engine/system/Http.h"

/// Answers, inside the program, what the game would ask its own servers: remote settings, mail, storage and
/// rankings. The clients speak to it exactly as to those.
namespace LocalServer {

/// Takes the place of an address that is not set.
constexpr auto Address = "local://game";

HttpReply Answer(const HttpRequest& request);

}  // namespace LocalServer
