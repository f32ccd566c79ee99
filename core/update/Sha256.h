#pragma once

#include <string>
#include <string_view>

/// Returns the hash in hexadecimal digits, in lower case.
std::string Sha256(std::string_view bytes);
