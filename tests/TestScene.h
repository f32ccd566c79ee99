#pragma once

#include "engine/scene/Scene.h"

/// An empty scene whose frames and time the test runs itself. It ends with the test.
class TestScene : public Scene {
public:
    TestScene();
    ~TestScene();

    /// Runs frames of a sixtieth of a second.
    void RunFrames(int count);
    void RunSeconds(float realSeconds);
};
