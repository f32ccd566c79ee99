/*
 * A component that pairs three sliders with three texts. Each public handler takes a slider's
 * share, stores the number made from it globally and updates the text that belongs to it.
 */
#pragma once

#include "engine/base/Registration.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

/// Sliders that change the numbers of a demo's battle.
class DemoDataUI final : public Component {
public:
    void dfChange(float share);
    void UnitCountChange(float share);
    void trapLvChange(float share);

    void OnCreate() override;

private:
    Ref<Slider> dfSlider;
    Ref<Slider> unitCountSlider;
    Ref<Slider> trapLvSlider;
    Ref<Text> desDf;
    Ref<Text> desUnitCount;
    Ref<Text> desTraplv;

    FIELDS(DemoDataUI, dfSlider, unitCountSlider, trapLvSlider, desDf, desUnitCount, desTraplv);
};
REGISTER_COMPONENT(DemoDataUI);
