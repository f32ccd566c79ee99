#pragma once

#include <string>
#include <string_view>

/// In small hexadecimal digits.
std::string Sha256(std::string_view bytes);
