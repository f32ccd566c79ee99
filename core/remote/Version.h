#pragma once

#include <string_view>

/// A decimal number, by which published versions are compared: after 1.9 comes 2.0.
constexpr std::string_view GameVersion = "1.0";
