#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// The game's own files by address: the path inside the built content folder, such as "tables/Levels.csv",
// "MapData/level_1.txt" or "sounds/sounds.json". An address may leave out the ending of a text file:
// "pages/HomeView". Addresses often come from tables and maps, so those that are absolute or contain ".." are
// refused.

/// Return the whole file. Both throw std::runtime_error, with the address in the text, when there is no such
/// file.
std::string LoadText(std::string_view address);
std::vector<std::uint8_t> LoadFile(std::string_view address);

bool HasAsset(std::string_view address);
/// Returns the addresses of all files in a folder and in those below it, sorted; none when there is no such
/// folder.
std::vector<std::string> ListAssets(std::string_view folder);

/// Returns the path of a file, for libraries that open files themselves. Throws like LoadText.
std::filesystem::path AssetPath(std::string_view address);

/// Chooses the content folder and returns the one used before. Call it before anything is loaded. Without it,
/// the game takes the nearest finished `content` folder above the program.
std::filesystem::path SetAssetFolder(std::filesystem::path folder);
