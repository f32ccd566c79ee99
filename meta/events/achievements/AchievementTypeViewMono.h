/*
 * Declares a window that shows one achievement group at a time and draws it anew at each showing,
 * so the same page can serve different groups.
 */
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "meta/events/achievements/AchievementBook.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/ItemDetailShow.h"

/// One group of achievements, with its chest.
class AchievementTypeViewMono final : public BaseWindow {
public:
    // Set by the opener, as AchievementViewMono does through ShowUI. Each update and each tap on
    // the chest reads it, so it has to name a real group and not Count.
    achievementType shownType = achievementType::Role;

    void OnCreate() override;
    void OnShow() override { UpdatePage(); }

private:
    void UpdatePage();
    void OnChestClick();

    Ref<Button> closeBtn, blackCloseBtn, chestClick;
    Ref<Text> title, iconText;
    Ref<Image> groupIcon, chest;
    Ref<Object> groupBar, chestLight, redDot, content;
    Ref<ScrollView> list;
    Ref<ItemDetailShow> itemDetailShow;

    FIELDS(AchievementTypeViewMono, closeBtn, blackCloseBtn, chestClick, title, iconText, groupIcon, chest,
           groupBar, chestLight, redDot, content, list, itemDetailShow);
};
REGISTER_COMPONENT(AchievementTypeViewMono);
