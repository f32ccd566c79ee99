#include "tools/test_scenes/DemoDataUI.h"

#include <cstdio>

#include "data/formulas/Globality.h"
#include "engine/base/Numbers.h"

void DemoDataUI::OnCreate() {
    dfSlider->onChange.Listen(*this, [this](float share) { dfChange(share); });
    unitCountSlider->onChange.Listen(*this, [this](float share) { UnitCountChange(share); });
    trapLvSlider->onChange.Listen(*this, [this](float share) { trapLvChange(share); });
}

void DemoDataUI::dfChange(float share) {
    Globality::difficulty = share * 50.0f + 1.0f;
    char number[48];
    std::snprintf(number, sizeof number, "%.2f", Globality::difficulty);
    desDf->SetText(std::string("难度系数:") + number);
}

void DemoDataUI::UnitCountChange(float share) {
    Globality::DemoUnitCount = RoundHalfEven(share * 100.0f + 1.0f);
    desUnitCount->SetText("怪物数量增强:" + std::to_string(Globality::DemoUnitCount));
}

void DemoDataUI::trapLvChange(float share) {
    Globality::DemoTrapLv = RoundHalfEven(share * 100.0f + 1.0f);
    desTraplv->SetText("所有陷阱等级:" + std::to_string(Globality::DemoTrapLv));
}
