#include "tools/test_scenes/TestFrameWaitProbe.h"

#include "engine/base/Log.h"
#include "engine/system/Input.h"

void TestFrameWaitProbe::OnStart() {
    (void)WriteEachFrame(&GetObject());
}

Task<> TestFrameWaitProbe::WriteEachFrame(Ref<Object> object) {
    while (true) {
        co_await NextFrame();
        if (!object) co_return;
        Log("测试" + object->name);
    }
}

Routine TestFrameWaitProbe::TestRoutine() {
    while (true) {
        co_await NextFrame();
        Log("测试" + GetObject().name);
    }
}

void TestFrameWaitProbe::OnFrame() {
    if (Input::IsKeyDown(Key::Space)) GetObject().Destroy();
}
