#pragma once

#include <nlohmann/json_fwd.hpp>

/// For headers that only mention JSON: the whole of it takes seconds to compile.
using Json = nlohmann::ordered_json;
