#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

struct SourceFile {
    std::string address;  // from the content folder, with slashes
    std::string text;
    std::uint64_t hash = 0;
};

/// Raise this when the same sources are to give another output: what was built before is then made anew.
constexpr std::uint64_t Recipe = 3;

/// The same on every machine: what was built elsewhere stays valid.
std::uint64_t HashOf(std::string_view text, std::uint64_t start = 0);

/// All files of the folder that are no scripts, notes or hidden ones, sorted by address.
std::vector<SourceFile> ReadSources(const std::filesystem::path& folder);

/// Empty when there is no such file.
std::string ReadFile(const std::filesystem::path& path);
/// Leaves a file alone that already holds this. Whoever reads meanwhile sees the old or the new one, never
/// half of it.
void WriteFile(const std::filesystem::path& path, std::string_view text);
