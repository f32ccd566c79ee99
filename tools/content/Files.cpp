#include "tools/content/Files.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <fstream>
#include <stdexcept>

#include "tools/content/Parallel.h"

namespace fs = std::filesystem;

namespace {

/// Is false for files that are meant for people and scripts, not for the game.
bool IsSource(const fs::path& path) {
    static constexpr auto Others = std::to_array<std::string_view>({".md", ".sh", ".py", ".png"});
    return path.filename().native().front() != '.' && path.filename() != "CMakeLists.txt" &&
           std::find(Others.begin(), Others.end(), path.extension()) == Others.end();
}

bool IsSourceFolder(const fs::path& path) {
    static constexpr auto Others =
        std::to_array<std::string_view>({"src", "layout", "screens", "tools", "__pycache__"});
    return path.filename().native().front() != '.' &&
           std::find(Others.begin(), Others.end(), path.filename()) == Others.end();
}

}  // namespace

std::uint64_t HashOf(std::string_view text, std::uint64_t start) {
    constexpr std::uint64_t Factor = 0x9E3779B97F4A7C15u;
    std::uint64_t hash = (start ^ text.size()) * Factor;
    const auto add = [&hash](const char* bytes, std::size_t count) {
        std::uint64_t word = 0;
        std::memcpy(&word, bytes, count);
        hash = (hash ^ word) * Factor;
        hash ^= hash >> 32;
    };
    const char* bytes = text.data();
    const char* const end = bytes + text.size();
    for (; end - bytes >= 8; bytes += 8)
        add(bytes, 8);
    add(bytes, end - bytes);
    return hash;
}

std::vector<SourceFile> ReadSources(const fs::path& folder) {
    std::vector<SourceFile> files;
    for (fs::recursive_directory_iterator entry(folder), end; entry != end; ++entry) {
        if (entry->is_directory()) {
            if (!IsSourceFolder(entry->path())) entry.disable_recursion_pending();
        } else if (IsSource(entry->path())) {
            files.push_back(
                {.address = entry->path().lexically_relative(folder).generic_string(), .text = {}});
        }
    }
    std::sort(files.begin(), files.end(), [](const auto& a, const auto& b) { return a.address < b.address; });
    InParallel(files.size(), [&](std::size_t i) {
        files[i].text = ReadFile(folder / files[i].address);
        files[i].hash = HashOf(files[i].text);
    });
    return files;
}

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    std::string text(fs::file_size(path), '\0');
    file.read(text.data(), static_cast<std::streamsize>(text.size()));
    return text;
}

void WriteFile(const fs::path& path, std::string_view text) {
    std::error_code none;
    if (fs::file_size(path, none) == text.size() && !none && ReadFile(path) == text) return;
    fs::create_directories(path.parent_path());
    const fs::path draft = path.string() + ".new";
    std::ofstream file(draft, std::ios::binary);
    file.write(text.data(), static_cast<std::streamsize>(text.size()));
    file.close();
    if (!file) throw std::runtime_error("can't write " + path.string());
    fs::rename(draft, path);
}
