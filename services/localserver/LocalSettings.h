#pragma once

#include <optional>
#include <string_view>

#include "engine/base/JsonForward.h"

/// The remote settings, with the player's seasons, and the list of mails, made from content/services.
namespace LocalSettings {

std::optional<Json> Find(std::string_view appId);

}
