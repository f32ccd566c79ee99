#pragma once

#include "engine/draw/Texture.h"

/// Halves a picture in place: each new pixel is the mean of four. Colours are premultiplied, so no dark
/// fringe appears. The last row or column of an odd size counts twice.
void Halve(Pixels& pixels, int& width, int& height);
