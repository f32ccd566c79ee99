#include "ui/widgets/ButtonHoldPress.h"

#include <algorithm>

#include "engine/time/FrameTime.h"

void ButtonHoldPress::OnEnable() {
    pressTime = 0.0f;
    isPressing = false;
}

void ButtonHoldPress::OnFrame() {
    if (!isPressing) {
        pressTime = std::max(0.0f, pressTime - Time().realDelta);
    } else if (pressTime < HOLDTIME) {
        pressTime = std::min(HOLDTIME, pressTime + Time().realDelta);
        if (pressTime == HOLDTIME) onReach();
    }
}
