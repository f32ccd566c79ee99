#pragma once

#include <string_view>

/// Versions are compared as decimal numbers: after 1.9 comes 2.0.
constexpr std::string_view GameVersion = "1.0";
