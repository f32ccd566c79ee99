#pragma once

#include <cstdint>

#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The player's combat power, on the shelf of the home window.
class FightValueView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;

private:
    void OnFlghtValueRefresh(std::int64_t fightValue);

    Ref<Text> FightValueText;
    Ref<Object> caption;  // hidden once the ranking's button, with its own caption, is there

    FIELDS(FightValueView, FightValueText, caption);
};
REGISTER_COMPONENT(FightValueView);
