#pragma once

#include <array>

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "meta/shop/goods/OfferClock.h"
#include "ui/pages/BaseWindow.h"

/// The running offers behind one button of the home window. A tap unfolds a strip with one button a kind.
class HomeTimeLimitPackList final : public BaseWindow {
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnLayoutBtnClicked();
    void UpdateBtnDisplay();

    std::array<bool, 3> held{};  // the hero's pack, the main one, card-assist packs
    bool isLayoutSpreaded = false;
    Ref<Object> offers, SecurityMeasures, LayoutList;
    Ref<Object> brightBtn;  // the button's likeness above the darkness, with the strip beside it
    Ref<Button> layoutBtn, rolePackBtn, mainPushBtn, cardAssistBtn;
    Ref<Image> layoutIcon, brightIcon;
    Ref<OfferClock> outerTimeText;

    FIELDS(HomeTimeLimitPackList, offers, SecurityMeasures, LayoutList, layoutBtn, rolePackBtn, mainPushBtn,
           cardAssistBtn, layoutIcon, brightBtn, brightIcon, outerTimeText);
};
REGISTER_COMPONENT(HomeTimeLimitPackList);
