#pragma once

#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"

/// Logs how long a task and a routine go on. The space key destroys their object.
class TestFrameWaitProbe final : public Component {
public:
    Routine TestRoutine();

    void OnStart() override;
    void OnFrame() override;

private:
    static Task<> WriteEachFrame(Ref<Object> object);

    FIELDS(TestFrameWaitProbe);
};
REGISTER_COMPONENT(TestFrameWaitProbe);
