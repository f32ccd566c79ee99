#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tools/content/Drawing.h"

/// Pictures that share textures, because they are seen together.
struct AtlasGroup {
    std::string name;
    std::vector<Drawing> drawings;
};

struct Atlases {
    SpriteIndex index;
    std::vector<std::string> faults;
};

/// Draws and packs all groups into `folder`. What the last build has left there is taken over as far as its
/// drawings are still the same.
Atlases BuildAtlases(const std::vector<AtlasGroup>& groups, const std::filesystem::path& folder);
