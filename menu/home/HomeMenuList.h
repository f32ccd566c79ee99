#pragma once

#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The buttons around the map: shows those whose features are open, and offers each tier of the newcomer
/// packs once. Each button's `MenuEntry` says what is reported of a tap.
class HomeMenuList final : public BaseWindow {
public:
    // Ways in for which the page has no button today: the starter pack, the calendar alone, inviting friends.
    static void NewbiePackClick();
    static void SignInClick();
    static void ChainClick();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void CheckFunctionLaunch();
    /// Ten times a second; allocates nothing unless something has changed.
    void UpdateAll();
    static void PushNewbiePacks();
    void NewbiePackMore() const;
    static void RankingClick();

    float udTimer = 0.0f;
    int shownPigCount = -1;

    Ref<Object> leftList, rightList, newbiePacks, piggyBank, ranking, afkBonus, sevenDays, achievements;
    Ref<Text> pigTxt;

    FIELDS(HomeMenuList, leftList, rightList, newbiePacks, piggyBank, ranking, afkBonus, sevenDays,
           achievements, pigTxt);
};
REGISTER_COMPONENT(HomeMenuList);
