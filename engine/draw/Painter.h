#pragma once

#include <string>

#include "engine/base/Math.h"
#include "engine/draw/Texture.h"

/// Draws everything that can be seen into the open window, as the main camera sees it.
void DrawEverything();

/// What would be on the screen now. Needs an open window.
struct Picture {
    int width = 0;
    int height = 0;
    Pixels pixels;

    /// Counted from the lower left.
    Color At(int x, int y) const;
};
Picture TakePicture();
/// As a PNG file. False, after an error in the log, when that is not possible.
bool SavePicture(const Picture& picture, const std::string& file);
