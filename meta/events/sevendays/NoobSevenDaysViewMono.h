#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/OfferClock.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"
#include "ui/rewards/ItemDetailShow.h"

/// The window of the seven days: vitality and its prizes, the days, and the missions of one of them.
class NoobSevenDaysViewMono final : public BaseWindow, public Uncovered {
public:
    /// Opens the page of that day, or the nearest one that is unlocked.
    void OpenPage(int day);

    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { OpenPage(nowPageIdx); }

private:
    void ShowDayButtons();
    void UpdateDayMissions();
    void ShowVitality();
    void OnGainVitalityShowClose(const ShowRewardData& reward);

    int nowPageIdx = 1;  // the day that is shown

    Ref<Button> closeBtn;
    Ref<OfferClock> remainTimeText;
    Ref<Text> vitalityNumText;
    Ref<Object> vitalityIcon, stepRewardParent, dayButtons;
    Ref<Slider> stepRewardSlider;
    Ref<ScrollView> sliderScrollView, missionScrollView;
    Ref<ItemDetailShow> itemDetailShow;

    FIELDS(NoobSevenDaysViewMono, closeBtn, remainTimeText, vitalityNumText, vitalityIcon, stepRewardParent,
           dayButtons, stepRewardSlider, sliderScrollView, missionScrollView, itemDetailShow);
};
REGISTER_COMPONENT(NoobSevenDaysViewMono);
