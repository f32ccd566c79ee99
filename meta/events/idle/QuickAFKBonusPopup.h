#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"
#include "ui/rewards/RewardInfoContainer.h"

/// Sells six hours of idle rewards at once, for a video or for gems.
class QuickAFKBonusPopup final : public BaseWindow, public Uncovered {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { ShowOffer(); }
    void OnClose() override;

private:
    void VideoQuickClick();
    void GemQuickClick();
    void ShowOffer();

    Ref<Button> closeBtn, videoGetBtn, gemGetBtn;
    Ref<Text> videoResidue, gemResidue, gemCostText;
    Ref<RewardInfoContainer> rdc;

    FIELDS(QuickAFKBonusPopup, closeBtn, videoGetBtn, gemGetBtn, videoResidue, gemResidue, gemCostText, rdc);
};
REGISTER_COMPONENT(QuickAFKBonusPopup);
