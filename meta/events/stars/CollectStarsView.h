#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The milestones of all stars, along a line that fills with them.
class CollectStarsView final : public BaseWindow {
public:
    /// Runs to the first that can be claimed, or the last that is reached.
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
