#pragma once

#include <cstddef>
#include <string_view>

/// Returns where the text stops being UTF-8, as files do that another program has written; its size when it
/// never does.
std::size_t FindForeignLetter(std::string_view text);
