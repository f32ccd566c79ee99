#pragma once

#include <optional>
#include <string_view>

#include "engine/base/JsonForward.h"

/// The remote settings and the list of mails, made from content/services. Dates are counted from the day on
/// which the game was first started on this device, so that seasons follow each other without a gap and are
/// the same after a restart.
namespace LocalSettings {

std::optional<Json> Find(std::string_view appId);

}
