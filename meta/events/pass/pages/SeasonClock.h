#pragma once

#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Shows how much time the season has left.
class SeasonClock final : public BaseWindow {
public:
    void OnEnable() override;
    void OnFrame() override;

private:
    void Print();

    float checkRemainTimer = 0.0f;

    Ref<Text> txt_time;

    FIELDS(SeasonClock, txt_time);
};
REGISTER_COMPONENT(SeasonClock);
