#pragma once

#include <cstdint>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Counts the combat power from its old to its new value, then fades and closes itself. It runs on real time.
class FightValueTips final : public BaseWindow {
public:
    /// Begins to count; when it is already counting, it begins again.
    void init(std::int64_t oldValue, std::int64_t newValue);
    /// The value that the counter shows after so many seconds.
    static std::int64_t CounterAt(std::int64_t from, std::int64_t to, float seconds);

    void OnFrame() override;
    void ShowExample(std::string_view which) override { init(8875, which == "loss" ? 8640 : 8995); }

private:
    void ShowCounter(std::int64_t value);

    std::int64_t from = 0, to = 0, shown = 0;
    float passTime = 0.0f;

    Ref<WidgetGroup> tip;
    Ref<Object> upArrow, downArrow;
    Ref<Text> tipText, changeNumText;
    Color gainColor, lossColor;

    FIELDS(FightValueTips, tip, upArrow, downArrow, tipText, changeNumText, gainColor, lossColor);
};
REGISTER_COMPONENT(FightValueTips);
