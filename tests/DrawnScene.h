#pragma once

#include "engine/draw/Painter.h"
#include "engine/system/Window.h"
#include "tests/TestScene.h"

/// A scene that is really drawn. Its camera is at the origin and shows `size` pixels, each one world unit
/// wide.
class DrawnScene : public TestScene {
public:
    explicit DrawnScene(Vec2 size);
    ~DrawnScene();

    /// Leaves white pixels in the memory that the next textures will use.
    static void SoilTexturePage();
};
