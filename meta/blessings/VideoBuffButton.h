#pragma once

#include "engine/time/Tasks.h"
#include "ui/pages/BaseWindow.h"

/// The blessings' button in the home window. It glows while a blessing is running, and has a dot for each.
class VideoBuffButton final : public BaseWindow {
public:
    void OnEnable() override;

private:
    Routine KeepFresh();

    Ref<Object> on, list;

    FIELDS(VideoBuffButton, on, list);
};
REGISTER_COMPONENT(VideoBuffButton);
