#include "ui/WindowEntrance.h"

#include "engine/time/Tween.h"

namespace {

constexpr float FadeSeconds = 0.15f;
constexpr float PanelSeconds = 0.2f;
constexpr float SmallScale = 0.9f;
constexpr float SlideLength = 800.0f;

}  // namespace

void WindowEntrance::OnCreate() {
    if (shade) shadeAlpha = shade->color.a;
    if (panel) panelPlace = panel->AnchoredPosition();
}

void WindowEntrance::OnEnable() {
    KillTweensOf(GetObject());
    if (shade) {
        StartTween(this, FadeSeconds, [this](float t) { shade->color.a = shadeAlpha * t; }).InRealTime();
        shade->color.a = 0.0f;
    }
    if (!panel) return;
    if (way == Way::Pop) {
        const auto scale = [this](float t) {
            const float now = Lerp(SmallScale, 1.0f, t);
            panel->GetObject().SetLocalScale({now, now});
        };
        scale(0.0f);
        StartTween(this, PanelSeconds, scale).Ease(Easing::OutBack).InRealTime();
    } else {
        const auto slide = [this](float t) {
            panel->SetAnchoredPosition(panelPlace - Vec2{0.0f, (1.0f - t) * SlideLength});
        };
        slide(0.0f);
        StartTween(this, PanelSeconds, slide).Ease(Easing::OutCubic).InRealTime();
    }
}
