#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/Describe.h"

struct ContentFile {
    std::string name;  // below the server's address, and below the player's folder
    std::int64_t size = 0;
    std::string hash;  // SHA-256

    FIELDS(ContentFile, name, size, hash);
};

/// The content that can be downloaded, as "catalog.json" on its server lists it.
struct ContentCatalog {
    static constexpr auto FileName = "catalog.json";

    /// Throws std::runtime_error when the text is no catalogue, or one of its names leads out of the folder.
    static ContentCatalog Read(const std::string& text);
    /// Those that the folder doesn't hold as they are listed.
    std::vector<ContentFile> MissingIn(const std::filesystem::path& folder) const;
    /// False when the bytes are not those of the file, or can't be written; the folder is as before then.
    static bool Store(const std::filesystem::path& folder, const ContentFile& file, const std::string& bytes);

    std::vector<ContentFile> files;

    FIELDS(ContentCatalog, files);
};
