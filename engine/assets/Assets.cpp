/*
 * Finds and reads files by their address relative to one content folder. That folder is searched
 * for at first use and then shared by all lookups until `SetAssetFolder` replaces it. The loading
 * functions go through `AssetPath`, which throws when an address is refused or has no file, while
 * `HasAsset` and `ListAssets` answer with false or an empty list.
 */
#include "engine/assets/Assets.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <stdexcept>
#include <utility>

namespace {

namespace fs = std::filesystem;

/// The content build writes this file as its last step, so a folder that has it is complete.
constexpr std::string_view Mark = "sprites.txt";
// Tried in this order, the bare address first: "a/b" finds "a/b.json" before "a/b.csv".
constexpr std::array<std::string_view, 5> Endings = {"", ".json", ".xml", ".csv", ".txt"};

fs::path FolderAboveProgram() {
    // SDL may return null here, and otherwise the string is the caller's to free, which is done
    // once `program` holds a copy.
    char* const base = SDL_GetBasePath();
    const fs::path program = base ? base : ".";
    SDL_free(base);
    // Ends at the root, which has no relative part and is its own parent. From "/x/y/bin/" it
    // looks in "/x/y/bin", "/x/y" and "/x".
    for (fs::path above = program; above.has_relative_path(); above = above.parent_path()) {
        if (fs::exists(above / "content" / Mark)) return above / "content";
    }
    return program / "content";
}

fs::path& AssetFolder() {
    static fs::path folder = FolderAboveProgram();
    return folder;
}

bool IsInside(const fs::path& address) {
    // Compares whole parts of the path: "a..b" passes, but "a/../b" is refused although it would
    // end up inside.
    return !address.empty() && address.is_relative() &&
           std::find(address.begin(), address.end(), "..") == address.end();
}

/// Returns an empty path when there is no such file.
fs::path FindAsset(std::string_view address) {
    if (!IsInside(address)) return {};
    // Any dot ending counts, so "map.v2" is looked up only as it stands and never as
    // "map.v2.json".
    const bool isWhole = fs::path(address).has_extension();
    for (const std::string_view ending : Endings) {
        fs::path path = AssetFolder() / std::string(address).append(ending);
        if (fs::is_regular_file(path)) return path;
        if (isWhole) break;
    }
    return {};
}

template <class Bytes>
Bytes Load(std::string_view address) {
    const fs::path path = AssetPath(address);
    std::ifstream file(path, std::ios::binary);
    Bytes bytes(fs::file_size(path), {});
    // Fails as well when the file couldn't be opened or is shorter than its size said. An empty
    // file reads zero bytes and succeeds.
    if (!file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()))) {
        throw std::runtime_error("can't read \"" + std::string(address) + '"');
    }
    return bytes;
}

}  // namespace

std::string LoadText(std::string_view address) {
    return Load<std::string>(address);
}

std::vector<std::uint8_t> LoadFile(std::string_view address) {
    return Load<std::vector<std::uint8_t>>(address);
}

bool HasAsset(std::string_view address) {
    return !FindAsset(address).empty();
}

std::vector<std::string> ListAssets(std::string_view folder) {
    const fs::path start = AssetFolder() / folder;
    std::vector<std::string> found;
    if (!IsInside(folder) || !fs::is_directory(start)) return found;
    for (const auto& entry : fs::recursive_directory_iterator(start)) {
        // Made relative and given forward slashes, so that each result can be passed back as an
        // address on any platform.
        if (entry.is_regular_file())
            found.push_back(entry.path().lexically_relative(AssetFolder()).generic_string());
    }
    // The iterator's order is unspecified; sorting makes the result repeatable.
    std::sort(found.begin(), found.end());
    return found;
}

std::filesystem::path AssetPath(std::string_view address) {
    // `FindAsset` would return an empty path for this too; checking first gives it a message of
    // its own.
    if (!IsInside(address))
        throw std::runtime_error("refused: \"" + std::string(address) + "\" leaves the content folder");
    fs::path path = FindAsset(address);
    if (path.empty())
        throw std::runtime_error("no \"" + std::string(address) + "\" in " + AssetFolder().string());
    return path;
}

std::filesystem::path SetAssetFolder(std::filesystem::path folder) {
    // Returns the previous folder, so that a caller can put it back later.
    return std::exchange(AssetFolder(), std::move(folder));
}
