#include "battle/units/HudText.h"

#include <algorithm>
#include <cmath>

#include "core/pools/EffectManager.h"

namespace {
constexpr float OverShare = 0.989f;  // of the duration, after which it disappears
constexpr float LiftSpeed = 5.0f;
}  // namespace

HudText* HudText::Take(std::string_view name, Vec2 position) {
    auto* text = EffectManager::Instance().GetObject<HudText>(name);
    if (!text) return nullptr;
    text->poolName = name;
    text->GetObject().SetPosition(position);
    return text;
}

void HudText::Move(std::string tex) {
    text = std::move(tex);
    originPos = GetObject().Position();
    x = lift = lifted = 0.0f;
    LiftOthers();
    isShown = true;
}

void HudText::LiftOthers() const {
    constexpr Vec2 Spot{0.7f, 0.4f};
    const float line = style.size * WorldPerPixel;
    for (HudText* other : all) {
        const Vec2 apart = other->originPos - originPos;
        const bool isAtThisSpot = std::abs(apart.x) < Spot.x && std::abs(apart.y) < Spot.y;
        if (other != this && other->isShown && isAtThisSpot) other->lift += line;
    }
}

void HudText::Recycle() {
    isShown = false;
    EffectManager::Instance().Recycle(poolName, *this);
}

void HudText::OnFrame() {
    if (!isShown) return;
    x += Time().delta;
    const float share = x / duration;
    lifted = std::min(lifted + LiftSpeed * Time().delta, lift);
    GetObject().SetPosition(originPos + destination * curve.At(share) + Vec2{0.0f, lifted});
    if (share >= OverShare) Recycle();
}

void HudText::Draw(DrawList& list) {
    if (!isShown) return;
    constexpr Rect Box{-300.0f, -100.0f, 600.0f, 200.0f};
    const Affine& object = GetObject().ToWorld();
    layout.Arrange(text, style, Box);
    layout.Draw(list, {object.x * WorldPerPixel, object.y * WorldPerPixel, object.offset});
}
