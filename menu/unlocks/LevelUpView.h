#pragma once

#include "data/rewards/RewardInfoContainer.h"
#include "engine/ui/Text.h"
#include "menu/unlocks/LevelUp.h"
#include "ui/pages/BaseWindow.h"

/// The level that the account has reached, what it has brought, and the choice of what grows. It can't be
/// left without one.
class LevelUpView final : public BaseWindow {
public:
    /// Right after a level was gained. During a lesson it waits for the next visit home.
    static void Announce();
    /// It is open, or on its way.
    static bool IsAsking();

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
    Ref<Object> panel;  // the cards, by `LevelUp::Choice`

    FIELDS(LevelUpView, levelNum, items, panel);
};
REGISTER_COMPONENT(LevelUpView);
