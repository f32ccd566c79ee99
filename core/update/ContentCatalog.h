#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/Describe.h"

struct ContentFile {
    std::string name;  // relative to the server's address, and to the player's folder
    std::int64_t size = 0;
    std::string hash;  // SHA-256

    FIELDS(ContentFile, name, size, hash);
};

/// The list of content that can be downloaded: "catalog.json" on its server.
struct ContentCatalog {
    static constexpr auto FileName = "catalog.json";

    /// Throws std::runtime_error when the text is no catalogue, or when a name in it leads out of the folder.
    static ContentCatalog Read(const std::string& text);
    /// Returns the files that are missing in the folder, or differ from the list.
    std::vector<ContentFile> MissingIn(const std::filesystem::path& folder) const;
    /// Writes a downloaded file. Returns false, and leaves the folder as it was, when the bytes aren't those
    /// of the file or can't be written.
    static bool Store(const std::filesystem::path& folder, const ContentFile& file, const std::string& bytes);

    std::vector<ContentFile> files;

    FIELDS(ContentCatalog, files);
};
