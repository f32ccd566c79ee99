/*
 * Turns the positions of three sliders into battle numbers in Globality and shows each after its
 * translated label. OnCreate connects the sliders to the handlers.
 */
#include "tools/test_scenes/DemoDataUI.h"

#include <cstdio>

#include "data/formulas/Globality.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"

void DemoDataUI::OnCreate() {
    dfSlider->onChange.Listen(*this, [this](float share) { dfChange(share); });
    unitCountSlider->onChange.Listen(*this, [this](float share) { UnitCountChange(share); });
    trapLvSlider->onChange.Listen(*this, [this](float share) { trapLvChange(share); });
}

// A share of 0 gives 1.00 and a share of 1 gives 51.00.
void DemoDataUI::dfChange(float share) {
    Globality::difficulty = share * 50.0f + 1.0f;
    // Room for the longest float in this format, which takes 44 characters with sign and
    // terminator.
    char number[48];
    std::snprintf(number, sizeof number, "%.2f", Globality::difficulty);
    desDf->SetText(Languages::Translate("Demo_Difficulty") + number);
}

void DemoDataUI::UnitCountChange(float share) {
    // Halves go to the even number: 0.125 gives 13.5 and becomes 14, 0.375 gives 38.5 and becomes
    // 38.
    Globality::DemoUnitCount = RoundHalfEven(share * 100.0f + 1.0f);
    desUnitCount->SetText(Languages::Translate("Demo_Enemies") + std::to_string(Globality::DemoUnitCount));
}

void DemoDataUI::trapLvChange(float share) {
    Globality::DemoTrapLv = RoundHalfEven(share * 100.0f + 1.0f);
    desTraplv->SetText(Languages::Translate("Demo_TrapLevel") + std::to_string(Globality::DemoTrapLv));
}
