#pragma once

#include <nlohmann/json_fwd.hpp>

/// Include this in headers that only mention JSON: compiling the whole library takes seconds.
using Json = nlohmann::ordered_json;
