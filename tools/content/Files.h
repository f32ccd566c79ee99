#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

struct SourceFile {
    std::string address;  // path within the content folder, with slashes
    std::string text;
    std::uint64_t hash = 0;
};

/// Raise this number when the same sources must give a different output, so that everything is built again.
constexpr std::uint64_t Recipe = 5;

/// Gives the same hash on every machine, so that content built elsewhere stays valid.
std::uint64_t HashOf(std::string_view text, std::uint64_t start = 0);

/// Gives all files of the folder except scripts, notes and hidden files, sorted by address.
std::vector<SourceFile> ReadSources(const std::filesystem::path& folder);

/// Gives an empty text when there is no such file.
std::string ReadFile(const std::filesystem::path& path);
/// Does nothing when the file already has this content. Other programs that read it at the same time see
/// either the old or the new content, never a mixture.
void WriteFile(const std::filesystem::path& path, std::string_view text);
