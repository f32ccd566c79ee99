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

/// Puts the running offers behind one button of the home window. A tap unfolds a strip with one button for
/// each kind.
class HomeTimeLimitPackList final : public BaseWindow {
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnLayoutBtnClicked();
    void UpdateBtnDisplay();

    std::array<bool, 3> held{};  // whether these run: the hero's pack, the main pack, card-assist packs
    bool isLayoutSpreaded = false;
    Ref<Object> offers, SecurityMeasures, LayoutList;
    Ref<Object> brightBtn;  // a copy of the button and the strip, in front of the dark background
    Ref<Button> layoutBtn, rolePackBtn, mainPushBtn, cardAssistBtn;
    Ref<Image> layoutIcon, brightIcon;
    Ref<OfferClock> outerTimeText;

    FIELDS(HomeTimeLimitPackList, offers, SecurityMeasures, LayoutList, layoutBtn, rolePackBtn, mainPushBtn,
           cardAssistBtn, layoutIcon, brightBtn, brightIcon, outerTimeText);
};
REGISTER_COMPONENT(HomeTimeLimitPackList);
