#pragma once

#include "engine/draw/DrawList.h"

/// Draws a whole draw list with one call to the graphics card.
class Batcher {
public:
    /// Needs the window's GL context. `visible` is the part of the world that fills the picture.
    void Draw(const DrawList& list, const Rect& visible);

private:
    void Prepare();

    unsigned program = 0;
    unsigned layout = 0;
    unsigned pointBuffer = 0;
    unsigned indexBuffer = 0;
    int view = 0;
    std::size_t pointRoom = 0, indexRoom = 0;  // sizes of the two buffers, in bytes
};
