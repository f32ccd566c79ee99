#pragma once

#include <optional>
#include <string_view>

#include "engine/base/JsonForward.h"

/// Rankings that only hold what this device has sent.
namespace LocalRankings {

/// Gives nullopt for an operation that the ranking server doesn't have.
std::optional<Json> Answer(std::string_view operation, const Json& request);

}  // namespace LocalRankings
