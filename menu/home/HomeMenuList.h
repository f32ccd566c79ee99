#pragma once

#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The buttons around the map. Shows those whose features are unlocked, and offers each tier of the newcomer
/// packs once. Each button's `MenuEntry` knows what analytics are told of a tap.
class HomeMenuList final : public BaseWindow {
public:
    // These open pages that have no button today: the starter pack, the calendar alone, and inviting friends.
    static void NewbiePackClick();
    static void SignInClick();
    static void ChainClick();
    /// Opens the endless challenge's ranking while its menu is shown, otherwise that of combat power.
    static void RankingClick();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void CheckFunctionLaunch();
    /// Called ten times a second. Allocates nothing unless something has changed.
    void UpdateAll();
    static void PushNewbiePacks();
    void NewbiePackMore() const;

    float udTimer = 0.0f;
    int shownPigCount = -1;
    int shownStars = -1;

    Ref<Object> leftList, rightList, newbiePacks, piggyBank, ranking, afkBonus, sevenDays, achievements;
    Ref<Text> pigTxt, starTxt;

    FIELDS(HomeMenuList, leftList, rightList, newbiePacks, piggyBank, ranking, afkBonus, sevenDays,
           achievements, pigTxt, starTxt);
};
REGISTER_COMPONENT(HomeMenuList);
