#include "core/update/ContentCatalog.h"

#include <fstream>
#include <iterator>

#include "core/update/Sha256.h"
#include "engine/base/Json.h"

namespace {

constexpr std::int64_t MostBytes = std::int64_t{1} << 32;
constexpr std::string_view NameCharacters =
    "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-./";

bool IsSafeName(const std::string& name) {
    return !name.empty() && name.front() != '/' && name.find("..") == name.npos &&
           name.find_first_not_of(NameCharacters) == name.npos;
}

bool Fits(const ContentFile& file, const std::string& bytes) {
    return std::ssize(bytes) == file.size && Sha256(bytes) == file.hash;
}

}  // namespace

ContentCatalog ContentCatalog::Read(const std::string& text) {
    ContentCatalog catalog = FromJson<ContentCatalog>(text);
    for (const ContentFile& file : catalog.files) {
        if (!IsSafeName(file.name) || file.size < 0 || file.size > MostBytes)
            throw std::runtime_error("the catalogue has a bad entry: " + file.name);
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
