#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The milestones for the stars of all chapters, along a line that fills with the stars.
class CollectStarsView final : public BaseWindow {
public:
    /// Scrolls to the first milestone that can be claimed, or else to the last one that was reached.
    void RefreshItems();

    void OnCreate() override;
    void OnShow() override { RefreshItems(); }

private:
    Ref<Text> txt_starNum;
    Ref<Button> btn_back, btn_tip;
    Ref<ListView> rewardList;
    Ref<ScrollView> rewardRootScroll;
    Ref<RectTransform> rail, railFill;

    FIELDS(CollectStarsView, txt_starNum, btn_back, btn_tip, rewardList, rewardRootScroll, rail, railFill);
};
REGISTER_COMPONENT(CollectStarsView);
