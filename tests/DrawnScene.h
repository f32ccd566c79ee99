#pragma once

#include "engine/draw/Painter.h"
#include "engine/system/Window.h"
#include "tests/TestScene.h"

/// A scene that is really drawn, by a camera at the origin that shows `size` pixels, one world unit each.
class DrawnScene : public TestScene {
public:
    explicit DrawnScene(Vec2 size);
    ~DrawnScene();

    /// Leaves white pixels where the next textures come to lie.
    static void SoilTexturePage();
};
