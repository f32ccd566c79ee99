#pragma once

#include "engine/scene/Scene.h"

/// An empty scene with its own time, run by hand: begins here, ends with the test.
class TestScene : public Scene {
public:
    TestScene();
    ~TestScene();

    /// Frames of a sixtieth of a second.
    void RunFrames(int count);
    void RunSeconds(float realSeconds);
};
