#include "menu/endless/ShopKeeper.h"

#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/time/FrameTime.h"
#include "ui/motion/Flourish.h"
#include "ui/rewards/PurchaseResultPopup.h"

Routine ShopKeeper::LiftFez() {
    co_await PurchaseResultPopup::UntilSeen();
    Hop(*fez, 56.0f, 0.7f);
}

void ShopKeeper::OnFrame() {
    constexpr double blinkEvery = 3.4, blinkSeconds = 0.12;
    constexpr float glance = 8.0f;  // page units
    const bool isBlinking = std::fmod(Time().realNow, blinkEvery) < blinkSeconds;
    eyes->SetLocalScale({1.0f, isBlinking ? 0.15f : 1.0f});

    Vec2 look;
    if (const Camera* camera = FindMainCamera(); camera && !Input::PointersDown().empty())
        look = (camera->ToWorld(Input::PointerPosition()) - eyes->Position()).Normalized() * glance;
    eyes->SetLocalPosition(Lerp(eyes->LocalPosition(), look, std::min(12.0f * Time().realDelta, 1.0f)));
}
