#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// Puts the fonts that packages have installed into `folder`; returns what is missing.
std::vector<std::string> CopyFonts(const std::filesystem::path& folder);
