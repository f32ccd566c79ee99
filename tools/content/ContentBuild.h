#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// Makes from `source` what the game loads, and writes it to `output`. Only what has changed since the last
/// build is made again; the contents of the files decide, not their dates. Returns what is broken, for which
/// a stand-in is written. Throws when nothing can be built at all.
std::vector<std::string> BuildContent(const std::filesystem::path& source,
                                      const std::filesystem::path& output);
