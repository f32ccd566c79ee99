#pragma once

#include "engine/ui/Text.h"
#include "menu/unlocks/LevelUp.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// Shows the level that the account has reached and its rewards, and lets the player choose which bonus
/// grows. It can't be closed without a choice.
class LevelUpView final : public BaseWindow {
public:
    /// Called right after a level was gained. During a lesson the page waits for the next visit to the menu.
    static void Announce();

    void OnCreate() override;
    void OnShow() override;
    void ShowExample(std::string_view) override;

private:
    void ShowLevelUp();
    void OnBothClick();
    static void Take(LevelUp::Choice choice);
    void FlyIntoStar(const Object& card);

    Ref<Text> levelNum;
    Ref<RewardInfoContainer> items;
    Ref<Object> panel;  // one card for each `LevelUp::Choice`

    FIELDS(LevelUpView, levelNum, items, panel);
};
REGISTER_COMPONENT(LevelUpView);
