#pragma once

#include "battle/modes/endless/pages/ChallengeBuffView.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Lets the player choose one of three buffs for a level of the endless run. It stays open while more are
/// owed.
class ChallengeModeBuffPopup final : public BaseWindow {
public:
    void OnCreate() override;
    void ShowExample(std::string_view) override;
    void OnShow() override;

private:
    void InitList();
    void Pick(int index);
    void OnRefreshClickAsync();

    Ref<Object> panel;
    Ref<Text> level;
    Ref<Button> refreshButton;
    Ref<Text> times;
    Ref<ChallengeBuffView> challengeBuffView;

    FIELDS(ChallengeModeBuffPopup, panel, level, refreshButton, times, challengeBuffView);
};
REGISTER_COMPONENT(ChallengeModeBuffPopup);
