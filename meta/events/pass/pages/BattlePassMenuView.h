#pragma once

#include "ui/pages/BaseWindow.h"

/// The inside of the pass's button in the home window: the way to the next level, or a sign that something
/// can be claimed.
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
