#include "ui/motion/ClockAnimation.h"

#include <cmath>

#include "engine/time/FrameTime.h"

void ClockAnimation::OnFrame() {
    for (const auto& [needle, speed] :
         {std::pair(longNeedle, longSpeed), std::pair(shortNeedle, shortSpeed)}) {
        if (needle)
            needle->SetLocalRotation(std::fmod(needle->LocalRotation() - speed * Time().delta, 360.0f));
    }
}
