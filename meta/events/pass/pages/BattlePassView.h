#pragma once

#include <optional>
#include <vector>

#include "engine/puppet/Puppet.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "meta/events/pass/pages/BattlePassGoldPool.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardShowItem.h"
#include "ui/rewards/TrackPrizes.h"

/// The window of the pass: the season, all its levels with their two tracks, and the gold pool.
class BattlePassView final : public BaseWindow {
public:
    /// Call this after any change. Scrolls to the first level that isn't claimed.
    void RefreshItems();

    void OnCreate() override;
    void OnShow() override;
    void OnLateFrame() override;

private:
    void ShowSeason();
    void RefreshBuy();
    void MoveToTargetLevel(int level);
    void CheckNavigation();
    std::vector<Ref<TrackPrizes>> FindClaimableInSight() const;
    void GetAllReward();
    void OnBackClick();
    float RowHeight() const;

    int shownSeason = -1;
    int nav5Level = 0;  // the next great prize below the visible levels
    std::optional<float> lastRootPosY;
    Tween lighting;  // lights up everything that was claimed at once

    Ref<Text> txt_title, txt_season;
    Ref<Puppet> seasonPrize;
    Ref<ListView> rewardList;
    Ref<ScrollView> rewardRootScroll;
    Ref<RectTransform> rail, railFill;
    Ref<BattlePassGoldPool> goldPoolItem;
    Ref<Button> btn_back, btn_buy, btn_getAllReward, btn_nav;
    Ref<Text> txt_navLevel;
    Ref<RewardShowItem> nav_reward;

    FIELDS(BattlePassView, txt_title, txt_season, seasonPrize, rewardList, rewardRootScroll, rail, railFill,
           goldPoolItem, btn_back, btn_buy, btn_getAllReward, btn_nav, txt_navLevel, nav_reward);
};
REGISTER_COMPONENT(BattlePassView);
