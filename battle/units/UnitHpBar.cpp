#include "battle/units/UnitHpBar.h"

#include <algorithm>

#include "core/state/GameManager.h"
#include "engine/draw/SpriteRenderer.h"

namespace {
constexpr float NormalWidth = 1.0f;
constexpr float BossWidth = 2.7456f;
}  // namespace

UnitHpBar::UnitHpBar(Object& rootNode, BarStyle barStyle, bool forceShowStepBar)
    : barStyle(barStyle),
      barDefaultWidth(barStyle == BarStyle::Boss ? BossWidth : NormalWidth),
      transform(&rootNode),
      bg(&rootNode.Get<SpriteRenderer>()),
      bar(&rootNode.Get<SpriteRenderer>("fill")) {
    if (barStyle != BarStyle::Boss) return;
    if (Object* steps = rootNode.FindChild("fill/stepBar")) {
        steps->SetActive(forceShowStepBar || GameManager::Instance().gameMode == GameMode::Card);
    }
}

void UnitHpBar::Show() {
    transform->SetActive(true);
    SetAlpha(1.0f);
}

void UnitHpBar::Hide() {
    transform->SetActive(false);
}

void UnitHpBar::SetAlpha(float newAlpha) {
    alpha = Clamp01(newAlpha);
    bg->color.a = alpha;
    bar->color.a = alpha;
}

void UnitHpBar::SetProgress(float share) {
    bar->size.x = Clamp01(share) * barDefaultWidth;
}

float UnitHpBar::Progress() const {
    return bar->size.x / barDefaultWidth;
}

void UnitHpBar::Follow(Vec2 aside) {
    const Vec2 place = transform->LocalPosition();
    if (transform->IsActiveSelf() && place.x != aside.x) transform->SetLocalPosition({aside.x, place.y});
}

void UnitHpBar::ApplyCampColor(CampType campType) {
    if (barStyle != BarStyle::Normal) return;
    constexpr Color Red{0.886f, 0.231f, 0.329f, 1.0f};
    constexpr Color Green{0.384f, 0.812f, 0.384f, 1.0f};
    bar->color = campType == CampType::Enemy ? Red : Green;
}
