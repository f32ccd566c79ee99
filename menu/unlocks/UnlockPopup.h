#pragma once

#include "menu/unlocks/UnlockStage.h"

/// Presents the talents when they are unlocked. The only way on leads to their tab.
class UnlockPopup final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void OnViewClick();
    void PointAtTab();
    void OnIconClick();

    Ref<UnlockStage> BGImage;
    Ref<Button> Icon;
    Ref<Object> HandAnimation, litTab, hint;
    Ref<Object> targetBtn;

    FIELDS(UnlockPopup, BGImage, Icon, HandAnimation, litTab, hint);
};
REGISTER_COMPONENT(UnlockPopup);
