#pragma once

#include "ui/common/AboveTopCanvasMono.h"

/// Makes the canvas in front of all pages, once, and knows it from then on.
class AboveTopCanvasManager {
public:
    static AboveTopCanvasMono& Instance();
};
