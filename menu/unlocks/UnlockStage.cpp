#include "menu/unlocks/UnlockStage.h"

#include <algorithm>

#include "core/Tools.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/RectTransform.h"

namespace {

constexpr Vec2 IconPlace{0.0f, 138.0f};

}  // namespace

void UnlockStage::Unlock(std::string_view sprite, std::span<const float> swings) {
    isShowStar = false;
    for (Image* piece : {&*Icon, &*Light1, &*Lock}) {
        KillTweensOf(piece->GetObject());
        piece->GetRect().SetAnchoredPosition(IconPlace);
        piece->GetObject().SetLocalScale({1.0f, 1.0f});
        piece->color.a = 1.0f;
    }
    Icon->SetSprite(sprite);
    Icon->gray = 1.0f;
    stand->SetActive(true);
    for (Object* hidden : {&Light1->GetObject(), &*Light2, &*View})
        hidden->SetActive(false);

    std::vector<Tween> shake;
    for (const float degrees : swings)
        shake.push_back(
            RotateTo(Lock->GetObject(), degrees, shake.empty() || degrees == 0.0f ? 0.05f : 0.1f));
    InSequence(std::move(shake)).OnDone([this] { Reveal(); });
}

void UnlockStage::Reveal() {
    Icon->gray = 0.0f;
    InSequence({ScaleTo(IconNode(), 1.2f, 0.1f), ScaleTo(IconNode(), 1.0f, 0.1f)}).OnDone([this] {
        View->SetActive(true);
    });
    ScaleTo(Lock->GetObject(), 3.0f, 0.3f);
    FadeTo(*Lock, 0.0f, 0.3f);
    ShowLight(8.0f, 0.5f, 0.2f);
    Light2->SetActive(true);
    isShowStar = true;
}

/// Lets a light grow behind the icon. It fades at the end.
void UnlockStage::ShowLight(float scale, float seconds, float fadeSeconds) {
    Object& light = Light1->GetObject();
    light.SetActive(true);
    light.SetPosition(IconNode().Position());
    light.SetLocalScale({1.0f, 1.0f});
    Light1->color.a = 1.0f;
    ScaleTo(light, scale, seconds);
    FadeTo(*Light1, 0.0f, fadeSeconds).Delay(seconds - fadeSeconds);
}

void UnlockStage::ShowLightLoopAnimation() {
    ShowLight(6.0f, 1.0f, 0.4f);
    After(*this, 1.05f, [this] {
        if (GetObject().IsActive()) ShowLightLoopAnimation();
    });
}

void UnlockStage::FlyTo(const Object* target, float riseSeconds, std::function<void()> onArrival) {
    isShowStar = false;
    for (Object* hidden : {&*Light2, &*View, &*stand})
        hidden->SetActive(false);
    if (!target) return onArrival();
    InSequence({MoveAnchoredTo(Icon->GetRect(), IconPlace + Vec2{0.0f, 100.0f}, riseSeconds),
                MoveTo(IconNode(), target->Rect()->WorldCenter(), 0.3f), ScaleTo(IconNode(), 0.6f, 0.2f)})
        .OnDone(std::move(onArrival));
}

void UnlockStage::OnFrame() {
    if (!isShowStar) return;
    starTimeCount += Time().delta;
    if (starTimeCount < starIntervalTime) return;
    starTimeCount -= starIntervalTime;
    LaunchStar();
}

void UnlockStage::LaunchStar() {
    const auto idle =
        std::ranges::find_if(stars, [](const Ref<Image>& star) { return !star->GetObject().IsActiveSelf(); });
    Image& star = idle != stars.end()
                      ? **idle
                      : *stars.emplace_back(&Star->GetObject().Clone(&GetObject()).Get<Image>());
    Object& node = star.GetObject();
    const auto x = static_cast<float>(Tools::RandomNum(-100, 100));
    const auto y = static_cast<float>(Tools::RandomNum(-100, 100));
    star.GetRect().SetAnchoredPosition(IconPlace + Vec2{x, y});
    star.color.a = 1.0f;
    node.SetLocalScale({0.1f, 0.1f});
    node.SetActive(true);
    ScaleTo(node, 2.0f, 0.5f);
    FadeTo(star, 0.0f, 0.5f).OnDone([&node] { node.SetActive(false); });
}
