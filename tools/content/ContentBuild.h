#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// Makes from `source` what the game loads, in `output`. Does only what has changed since the last time,
/// judged by what the files hold. Returns what is broken; a stand-in takes its place, and the rest is whole.
/// Throws when nothing can be built at all.
std::vector<std::string> BuildContent(const std::filesystem::path& source,
                                      const std::filesystem::path& output);
