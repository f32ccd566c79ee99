#pragma once

#include <array>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Shows for each chest level which cards the three crates hold, and what the level adds.
class ChestMessageView final : public BaseWindow {
public:
    using Bonus = std::array<int, 7>;
    static Bonus GetChestLvBonus(int lv);
    /// The numbers that differ from those of `lastLv` pulse.
    void ShowUpgrade(int lastLv, int curLv);

    void OnCreate() override;
    void OnShow() override;

private:
    int curShowLv = 1;

    Ref<Text> txt_Lv;
    Ref<Button> leftBtn, rightBtn, closeBtn;
    Ref<Object> crates;

    FIELDS(ChestMessageView, txt_Lv, leftBtn, rightBtn, closeBtn, crates);
};
REGISTER_COMPONENT(ChestMessageView);
