#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tools/content/Drawing.h"

struct Pictures {
    SpriteIndex index;
    std::vector<std::string> faults;
};

/// Draws each picture into a file below `folder`. Pictures from the last build are kept when their drawings
/// haven't changed.
Pictures BuildPictures(const std::vector<Drawing>& drawings, const std::filesystem::path& folder);
