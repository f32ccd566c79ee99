#include "menu/fightvalue/FightValueTips.h"

#include <algorithm>
#include <cmath>

#include "engine/time/FrameTime.h"

namespace {

struct CounterStep {
    float start, end;  // seconds
    double startRate, endRate;
};
constexpr CounterStep CounterSteps[] = {
    {0.1f, 0.3f, 0.0, 0.25}, {0.3f, 0.7f, 0.25, 0.55}, {0.7f, 1.0f, 0.55, 1.0}};
constexpr float FadeStart = 1.0f, FadeEnd = 1.9f;

}  // namespace

void FightValueTips::init(std::int64_t oldValue, std::int64_t newValue) {
    from = oldValue;
    to = newValue;
    passTime = 0.0f;
    const bool isLoss = to < from;
    upArrow->SetActive(!isLoss);
    downArrow->SetActive(isLoss);
    changeNumText->color = isLoss ? lossColor : gainColor;
    changeNumText->SetText(to - from);
    ShowCounter(from);
    tip->alpha = 1.0f;
    tip->GetObject().SetActive(false);  // restarts its entrance
    tip->GetObject().SetActive(true);
}

std::int64_t FightValueTips::CounterAt(std::int64_t from, std::int64_t to, float seconds) {
    if (seconds < CounterSteps[0].start) return from;
    for (const CounterStep& step : CounterSteps) {
        if (seconds >= step.end) continue;
        const double share = static_cast<double>((seconds - step.start) / (step.end - step.start));
        const double rate = step.startRate + share * (step.endRate - step.startRate);
        constexpr double roundingError = 1e-6;  // or 55 % of 100 would be 56
        return from + std::llround(std::ceil(static_cast<double>(to - from) * rate - roundingError));
    }
    return to;
}

void FightValueTips::OnFrame() {
    if (const std::int64_t value = CounterAt(from, to, passTime); value != shown) ShowCounter(value);
    // Each frame takes a share of the opacity that is left, so the tip is gone long before the page closes.
    tip->alpha *= std::clamp((FadeEnd - passTime) / (FadeEnd - FadeStart), 0.0f, 1.0f);
    if (passTime >= FadeEnd) Hide();
    passTime += Time().realDelta;
}

void FightValueTips::ShowCounter(std::int64_t value) {
    shown = value;
    tipText->SetText("<mspace=42>" + std::to_string(value));
}
