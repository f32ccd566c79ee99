#include "tests/TestScene.h"

#include "engine/FrameLoop.h"
#include "engine/time/FrameTime.h"
#include "engine/time/Tasks.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerEvents.h"

TestScene::TestScene() {
    Time() = {};
}

TestScene::~TestScene() {
    Clear();
    EndAllSequences();
    KillAllTweens();
    ResetPointers();
    Time() = {};
}

void TestScene::RunFrames(int count) {
    for (int i = 0; i < count; ++i)
        RunFrameOf(*this, 1.0 / 60.0);
}

void TestScene::RunSeconds(float realSeconds) {
    RunFrames(static_cast<int>(realSeconds * 60.0f + 0.5f));
}
