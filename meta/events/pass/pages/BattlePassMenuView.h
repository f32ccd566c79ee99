#pragma once

#include "ui/pages/BaseWindow.h"

/// The face of the pass's button at home: the way to the next level, or that something waits.
class BattlePassMenuView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnEnable() override { RefreshUI(); }

private:
    void RefreshUI();

    Ref<Object> pass_root, claim_root, claim_glow;
    Ref<Object> txt_normal, txt_high;

    FIELDS(BattlePassMenuView, pass_root, claim_root, claim_glow, txt_normal, txt_high);
};
REGISTER_COMPONENT(BattlePassMenuView);
