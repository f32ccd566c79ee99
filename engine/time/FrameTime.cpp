#include "engine/time/FrameTime.h"

#include <algorithm>

namespace {
constexpr double StepSeconds = 0.02;
}  // namespace

FrameTime& Time() {
    static FrameTime time;
    return time;
}

void FrameTime::Advance(double realSeconds) {
    realSeconds = std::clamp(realSeconds, 0.0, LongestFrame);
    realDelta = static_cast<float>(realSeconds);
    realNow += realSeconds;
    delta = realDelta * scale;
    now += delta;
    fixedDelta = static_cast<float>(StepSeconds) * std::min(scale, 1.0f);
    if (scale > 0.0f) owedSteps += realSeconds * std::max(scale, 1.0f) / StepSeconds;
}

bool FrameTime::TakeFixedStep() {
    constexpr double rounding = 1e-6;  // so that sixty frames of a sixtieth make a whole second
    if (owedSteps + rounding < 1.0) return false;
    owedSteps -= 1.0;
    return true;
}
