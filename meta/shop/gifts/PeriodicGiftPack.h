#pragma once

#include <cstdint>

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/OfferClock.h"
#include "ui/pages/BaseWindow.h"

/// The gifts of the day, the week and the month, and the rewards for the number of days with a purchase.
class PeriodicGiftPack final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    void OnFrame() override;

private:
    void Refresh();
    void ShowTrack();
    std::int64_t PeriodStart() const;

    int pack = 0;  // the selected period
    std::int64_t shownStart = 0;
    Tween filling;
    Ref<Button> closeBtn, claimTrack;
    Ref<Object> periods, rewardsNode, track;
    Ref<OfferClock> timer, totalUp;
    Ref<Text> rechargeDays;
    Ref<Slider> scrollbar;

    FIELDS(PeriodicGiftPack, closeBtn, claimTrack, periods, rewardsNode, track, timer, totalUp, rechargeDays,
           scrollbar);
};
REGISTER_COMPONENT(PeriodicGiftPack);
