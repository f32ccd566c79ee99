#pragma once

#include "ui/common/AboveTopCanvasMono.h"

/// Makes the canvas in front of all pages when it is first needed, and returns it from then on.
class AboveTopCanvasManager {
public:
    static AboveTopCanvasMono& Instance();
};
