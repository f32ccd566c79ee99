#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "services/store/PaidOrder.h"
#include "ui/pages/BaseWindow.h"

/// Sells the paid track, alone or with ten levels.
class BattlePassPayPopup final : public BaseWindow {
public:
    static void Open(BP_IAP_PayClickState state);
    void SetIAPPackState(BP_IAP_PayClickState state) { bp_IAP_PayClickState = state; }

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;

private:
    void Buy(PassType type);
    static void ClosePage();

    BP_IAP_PayClickState bp_IAP_PayClickState = BP_IAP_PayClickState::None;

    Ref<Button> btn_normalPass, btn_highPass, btn_Close;
    Ref<Text> txt_normalPassPay, txt_highPassPay, normalDesc, highDesc;
    Ref<Object> normalB, highB;  // they promise an end to ads

    FIELDS(BattlePassPayPopup, btn_normalPass, btn_highPass, btn_Close, txt_normalPassPay, txt_highPassPay,
           normalDesc, highDesc, normalB, highB);
};
REGISTER_COMPONENT(BattlePassPayPopup);
