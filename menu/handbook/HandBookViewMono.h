#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The pages of the handbook, in the order of their tabs.
enum class HandBookPageType { MonsterPage, EquipPage, TrapPage };

/// The handbook of enemies, equipment and traps, and how many of them the player has met.
class HandBookViewMono final : public BaseWindow {
public:
    /// Notes in the save which enemies and equipment the player must have met by now.
    static void MatchHandBookMeetData();

    void EnterPage(HandBookPageType page);

    void OnCreate() override;
    void OnShow() override { EnterPage(pageType); }

private:
    void FillPage();

    HandBookPageType pageType = HandBookPageType::TrapPage;
    int unlockCount = 0;
    int allCount = 0;

    Ref<Button> closeBtn;
    Ref<Object> tabs, content;
    Ref<ScrollView> list;
    Ref<Slider> progressSlider;
    Ref<Text> sliderText;

    FIELDS(HandBookViewMono, closeBtn, tabs, content, list, progressSlider, sliderText);
};
REGISTER_COMPONENT(HandBookViewMono);
