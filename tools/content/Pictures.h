#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tools/content/Drawing.h"

struct Pictures {
    SpriteIndex index;
    std::vector<std::string> faults;
};

/// Draws each into a file below `folder`. What the last build has left there is taken over as far as its
/// drawings are still the same.
Pictures BuildPictures(const std::vector<Drawing>& drawings, const std::filesystem::path& folder);
