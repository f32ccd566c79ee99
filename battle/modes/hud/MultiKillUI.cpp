#include "battle/modes/hud/MultiKillUI.h"

#include <array>

#include "battle/map/controller/MapController.h"
#include "engine/base/Random.h"
#include "engine/time/Tween.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/NodePath.h"

namespace {

struct Style {
    int from;  // number of kills
    float size;
    Color color;
};
constexpr std::array<Style, 3> Styles = {{{0, 80.0f, {1.0f, 0.97f, 0.92f, 1.0f}},
                                          {20, 88.0f, {0.98f, 0.8f, 0.29f, 1.0f}},
                                          {30, 96.0f, {1.0f, 0.54f, 0.3f, 1.0f}}}};
constexpr float StoneFlightSeconds = MapController::KillChainPaySeconds;

/// Returns a random place around the number. The generator is its own, so that effects don't change what the
/// battle draws.
Vec2 ScatterPlace() {
    static Random random;
    const float angle = random.Range(0.0f, 2.0f * Pi);
    const float radius = random.Range(80.0f, 130.0f);
    return Vec2{std::cos(angle), std::sin(angle)} * radius;
}

}  // namespace

void MultiKillUI::OnStart() {
    MapController& battle = MapController::Instance();
    battle.MultiKillEvent += {this, &MultiKillUI::ShowCount};
    battle.MultiKIllEndEvent += {this, &MultiKillUI::OnStreakEnd};
}

void MultiKillUI::OnDestroy() {
    if (MapController* battle = MapController::FindInstance()) {
        battle->MultiKillEvent -= {this, &MultiKillUI::ShowCount};
        battle->MultiKIllEndEvent -= {this, &MultiKillUI::OnStreakEnd};
    }
}

void MultiKillUI::ShowCount(int count) {
    tagNode->SetActive(true);
    showNode->SetActive(true);
    std::size_t step = Styles.size() - 1;
    while (count < Styles[step].from)
        --step;
    ApplyStyle(step);
    countTxt->SetText(count);
    KillTweensOf(*showNode);
    showNode->SetLocalScale({1.2f, 1.2f});
    ScaleTo(*showNode, 1.0f, 0.15f);
}

void MultiKillUI::ApplyStyle(std::size_t step) {
    const Style& style = Styles[step];
    countTxt->style.size = style.size;
    countTxt->color = style.color;
    smallFire->SetActive(step == 1);
    bigFire->SetActive(step == 2);
}

void MultiKillUI::OnStreakEnd(int) {
    if (tagNode->IsActive()) Vanish(*tagNode, {1.0f, 0.0f}, 0.2f);
    tagNode->SetActive(false);
    showNode->SetActive(false);
    ApplyStyle(0);
    flight.Stop();
    flight = FlyGold();
}

Routine MultiKillUI::FlyGold() {
    flyGoldNode->SetActive(true);
    Object* page = GetObject().Parent();
    const Object* counter = page ? NodePath::FindChild(*page, "goldNum") : nullptr;
    for (std::size_t i = 0; i < flyGoldNode->ChildCount(); ++i) {
        Object& stone = flyGoldNode->Child(i);
        KillTweensOf(stone);
        stone.SetLocalPosition(ScatterPlace());
        if (counter) MoveTo(stone, counter->Position(), StoneFlightSeconds).Ease(Easing::InOutQuad);
    }
    co_await GameSeconds(StoneFlightSeconds);
    flyGoldNode->SetActive(false);
}
