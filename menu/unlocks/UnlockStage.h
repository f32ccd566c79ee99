#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/pages/BaseWindow.h"

/// Presents a new feature: a lock shakes and bursts, the grey icon takes colour and stars sparkle. Then the
/// icon flies to its place.
class UnlockStage final : public BaseWindow {
public:
    /// Turns the lock to each of these angles, one after the other, and then bursts it.
    void Unlock(std::string_view sprite, std::span<const float> swings);
    /// Lets the icon fly to `target`. When that is null, `onArrival` is called at once.
    void FlyTo(const Object* target, float riseSeconds, std::function<void()> onArrival);
    /// Pulses a light behind the icon while the page is shown.
    void ShowLightLoopAnimation();

    Object& IconNode() const { return Icon->GetObject(); }
    Button& ContinueButton() const { return *continueBtn; }

    void OnFrame() override;

private:
    void Reveal();
    void ShowLight(float scale, float seconds, float fadeSeconds);
    void LaunchStar();

    static constexpr float starIntervalTime = 0.4f;
    float starTimeCount = 0.0f;
    bool isShowStar = false;
    std::vector<Ref<Image>> stars;

    Ref<Image> Icon, Light1, Lock, Star;
    Ref<Object> Light2, View, stand;
    Ref<Button> continueBtn;

    FIELDS(UnlockStage, Icon, Light1, Light2, Lock, Star, View, stand, continueBtn);
};
REGISTER_COMPONENT(UnlockStage);
