#pragma once

#include <optional>
#include <string_view>

#include "engine/base/JsonForward.h"

/// Rankings that hold what this device has sent, and nobody else.
namespace LocalRankings {

/// None for an operation that the ranking server doesn't have.
std::optional<Json> Answer(std::string_view operation, const Json& request);

}  // namespace LocalRankings
