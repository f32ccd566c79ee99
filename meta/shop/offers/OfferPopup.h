#pragma once

#include <string_view>

#include "data/UIName.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/OfferClock.h"
#include "meta/shop/offers/PackOffer.h"
#include "services/store/PaidOrder.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// The base of all windows that sell one pack. Their templates include `OfferPopupBase`.
class OfferPopup : public BaseWindow {
public:
    static void Open(UIName page, BP_IAP_PayClickState state);
    void SetIAPPackState(BP_IAP_PayClickState state) { bp_IAP_PayClickState = state; }

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    void ShowExample(std::string_view which) override;

protected:
    /// Chooses what the window sells this time. It closes again when the offer has no row.
    virtual PackOffer ChooseOffer() = 0;
    /// Shows what stands behind the ribbon.
    virtual void ShowStar() {}
    /// Sets the rays and the frame that the pack's row names.
    void SetSkin();

    PackOffer offer;
    Ref<Object> timeNode;

private:
    void ShowPack();
    void ShowAllRewwardNode();
    void LogView() const;
    void BuyBtnClick();

    BP_IAP_PayClickState bp_IAP_PayClickState = BP_IAP_PayClickState::None;
    Ref<Button> closeBtn, buyBtn;
    Ref<Text> title, priceTxt, valueTxt;
    Ref<OfferClock> timeTxt;
    Ref<RewardInfoContainer> rdNode;

    FIELDS(OfferPopup, closeBtn, buyBtn, title, priceTxt, valueTxt, timeNode, timeTxt, rdNode);
};
