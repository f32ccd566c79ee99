#pragma once

#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "ui/pages/BaseWindow.h"

/// Whether the player has switched on music and sound.
namespace SoundChoice {
bool IsOn(bool isMusic);
void Flip(bool isMusic);
}  // namespace SoundChoice

/// The switch for music or for sound. The setting changes when the knob has arrived: a switch that is hidden
/// before that stays as it was.
class SoundSwitch final : public BaseWindow {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { slide.Kill(); }

private:
    void Slide();
    void Place(float share);

    bool isMusic = false;
    Tween slide;
    Ref<Slider> bar;
    Ref<RectTransform> knob;

    FIELDS(SoundSwitch, isMusic, bar, knob);
};
REGISTER_COMPONENT(SoundSwitch);
