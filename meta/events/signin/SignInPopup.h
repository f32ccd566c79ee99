#pragma once

#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// The calendar of seven days: a window of its own, and a tab of the mission window.
class SignInPopup final : public BaseWindow, public Uncovered {
public:
    void UpdateUI();
    static bool IsGetAllReward();

    void OnCreate() override;
    void OnShow() override { UpdateUI(); }
    void OnUncovered() override { UpdateUI(); }

private:
    Ref<Object> signInRoot;

    FIELDS(SignInPopup, signInRoot);
};
REGISTER_COMPONENT(SignInPopup);
