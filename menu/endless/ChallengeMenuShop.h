#pragma once

#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/OfferClock.h"
#include "ui/pages/BaseWindow.h"

/// Sells goods for challenge coins. Each can be bought a few times, in a week or altogether.
class ChallengeMenuShop final : public BaseWindow {
public:
    void UpdateUI();

    void OnCreate() override;
    void OnShow() override;

private:
    Routine KeepTime();
    void UpdateTime();

    Routine clock;

    float updateTime = 10.0f;
    Ref<Text> txt_challengeCoin;
    Ref<OfferClock> txt_time_local;
    Ref<Button> btn_add;
    Ref<Button> btn_close;
    Ref<Object> shopItemRoot;

    FIELDS(ChallengeMenuShop, updateTime, txt_challengeCoin, txt_time_local, btn_add, btn_close,
           shopItemRoot);
};
REGISTER_COMPONENT(ChallengeMenuShop);
