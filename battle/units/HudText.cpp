#include "battle/units/HudText.h"

#include "core/pools/EffectManager.h"

namespace {
constexpr float OverShare = 0.989f;  // of the duration, after which it disappears
}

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
    x = 0.0f;
    isShown = true;
}

void HudText::Recycle() {
    isShown = false;
    EffectManager::Instance().Recycle(poolName, *this);
}

void HudText::OnFrame() {
    if (!isShown) return;
    x += Time().delta;
    const float share = x / duration;
    GetObject().SetPosition(originPos + destination * curve.At(share));
    if (share >= OverShare) Recycle();
}

void HudText::Draw(DrawList& list) {
    if (!isShown) return;
    constexpr Rect Box{-300.0f, -100.0f, 600.0f, 200.0f};
    const Affine& object = GetObject().ToWorld();
    layout.Arrange(text, style, Box);
    layout.Draw(list, {object.x * WorldPerPixel, object.y * WorldPerPixel, object.offset});
}
