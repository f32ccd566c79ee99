#pragma once

#include <optional>
#include <string_view>

#include "engine/base/JsonForward.h"

/// The remote settings and the list of mails, out of content/services. Dates are counted from the day of this
/// device's first start: seasons follow each other without a gap, and stay the same from start to start.
namespace LocalSettings {

std::optional<Json> Find(std::string_view appId);

}
