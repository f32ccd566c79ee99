#include "core/update/ContentCatalog.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <ranges>
#include <set>
#include <string_view>

#include "core/update/Sha256.h"
#include "engine/base/Json.h"
#include "engine/system/Http.h"

namespace {

constexpr std::string_view NameCharacters =
    "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-./";

/// Returns whether a file of that name can be made in the player's folder, and nowhere else.
bool IsPossibleName(const std::string& name) {
    constexpr std::size_t LongestPart = 200, LongestName = 1000;
    if (name.size() > LongestName || name.find_first_not_of(NameCharacters) != name.npos) return false;
    const auto isPossible = [](const auto& part) {
        const std::string_view text(part.begin(), part.end());
        return !text.empty() && text.size() <= LongestPart && text != "." && text.find("..") == text.npos;
    };
    return !name.empty() && std::ranges::all_of(std::views::split(name, '/'), isPossible);
}

/// Returns whether the name is listed already, or a listed file stands where its folder must be.
bool IsTaken(const std::string& name, const std::set<std::string>& names) {
    for (std::size_t end = name.find('/'); end != name.npos; end = name.find('/', end + 1)) {
        if (names.contains(name.substr(0, end))) return true;
    }
    // The names of the files in its folder lie between these two, as '0' follows '/'.
    return names.contains(name) || names.lower_bound(name + '/') != names.lower_bound(name + '0');
}

bool Fits(const ContentFile& file, const std::string& bytes) {
    return std::ssize(bytes) == file.size && Sha256(bytes) == file.hash;
}

}  // namespace

ContentCatalog ContentCatalog::Read(const std::string& text) {
    ContentCatalog catalog = FromJson<ContentCatalog>(text);
    std::set<std::string> names;
    for (const ContentFile& file : catalog.files) {
        if (!IsPossibleName(file.name) || IsTaken(file.name, names) || file.size < 0 ||
            file.size > Http::LargestReply)
            throw std::runtime_error("the catalogue has a bad entry: " + file.name);
        names.insert(file.name);
    }
    return catalog;
}

std::vector<ContentFile> ContentCatalog::MissingIn(const std::filesystem::path& folder) const {
    std::vector<ContentFile> missing;
    for (const ContentFile& file : files) {
        std::error_code fault;
        const bool isThere = std::filesystem::is_regular_file(folder / file.name, fault);
        std::ifstream stream(folder / file.name, std::ios::binary);
        if (!isThere || !Fits(file, {std::istreambuf_iterator<char>(stream), {}})) missing.push_back(file);
    }
    return missing;
}

bool ContentCatalog::Store(const std::filesystem::path& folder, const ContentFile& file,
                           const std::string& bytes) {
    if (!Fits(file, bytes)) return false;
    const std::filesystem::path path = folder / file.name, unfinished = folder / (file.name + "~");
    std::error_code fault;
    std::filesystem::create_directories(path.parent_path(), fault);
    if (!(std::ofstream(unfinished, std::ios::binary) << bytes << std::flush)) return false;
    std::filesystem::rename(unfinished, path, fault);
    return !fault;
}
