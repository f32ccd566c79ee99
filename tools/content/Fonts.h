#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// Copies the installed fonts that the game needs into `folder`, and returns the names of missing ones.
std::vector<std::string> CopyFonts(const std::filesystem::path& folder);
