#pragma once

#include <string>

#include "engine/base/Math.h"
#include "engine/draw/Texture.h"

/// Draws everything that can be seen into the open window, as the main camera sees it.
void DrawEverything();

/// Returns how often `DrawEverything` paints each pixel, on average.
float PaintedLayers();

/// What would be on the screen now. Taking it needs an open window.
struct Picture {
    int width = 0;
    int height = 0;
    Pixels pixels;

    /// Returns a pixel's colour, counted from the lower left.
    Color At(int x, int y) const;
};
Picture TakePicture();
/// Writes a PNG file. Returns false, with an error in the log, when that isn't possible.
bool SavePicture(const Picture& picture, const std::string& file);
