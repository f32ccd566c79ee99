#pragma once

#include <chrono>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/events/idle/AFKTimeLine.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// Shows what was gathered since the last collection, and how long that took.
class AFKBonusPopup final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnFrame() override;

private:
    void UpdateAllNode();
    void ShowTime(std::chrono::seconds away);
    void DisplayAllReward();
    void GetReward();
    Routine OpenOneEye();
    static void OpenAFKQuickBonus();

    float upInterval = 0.0f;
    std::chrono::seconds flagtime{-1};  // the time as it is shown
    Routine peek;

    Ref<Button> closeBtn, getBtn, quickBtn;
    Ref<Object> timePill, maxTime, eyelid;
    Ref<Text> timeTxt, getTime, perHGoldBonus, perHEXP;
    Ref<RewardInfoContainer> rdc;
    Ref<AFKTimeLine> afkTimeLine;

    FIELDS(AFKBonusPopup, closeBtn, getBtn, quickBtn, timePill, maxTime, timeTxt, getTime, perHGoldBonus,
           perHEXP, rdc, afkTimeLine, eyelid);
};
REGISTER_COMPONENT(AFKBonusPopup);
