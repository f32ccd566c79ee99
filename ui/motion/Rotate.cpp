#include "ui/motion/Rotate.h"

#include <cmath>
#include <numbers>

#include "engine/time/FrameTime.h"

void Rotate::OnFrame() {
    angle = std::fmod(angle + 100.0f * Time().delta, 360.0f);
    const float size = GetObject().LocalScale().y;
    GetObject().SetLocalScale({size * std::cos(angle * std::numbers::pi_v<float> / 180.0f), size});
}
