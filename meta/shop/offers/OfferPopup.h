#pragma once

#include <string_view>

#include "data/GameTypes.h"
#include "data/rewards/RewardInfoContainer.h"
#include "data/tables/PackSheets.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/OfferClock.h"
#include "meta/shop/offers/PackOffer.h"
#include "services/store/PaidOrder.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/UIName.h"

/// The window that sells one pack. Its four pages differ in their templates: the picture, and the pack.
class OfferPopup final : public BaseWindow {
public:
    /// For the page of card-assist packs, which has no pack of its own.
    void SetPackSheet(const PackSheet& row, TrapType trap) { offer = PackOffer::Draw(row, trap); }
    void SetIAPPackState(BP_IAP_PayClickState state) { bp_IAP_PayClickState = state; }
    static void Open(UIName page, BP_IAP_PayClickState state);

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    void ShowExample(std::string_view which) override;

private:
    void ShowPack();
    void LogView() const;

    int packId = 0;
    PackOffer offer;
    BP_IAP_PayClickState bp_IAP_PayClickState = BP_IAP_PayClickState::None;
    Ref<Button> closeBtn, buyBtn;
    Ref<Text> title, priceTxt, valueTxt;
    Ref<Object> timeNode;
    Ref<OfferClock> timeTxt;
    Ref<RewardInfoContainer> rdNode;

    FIELDS(OfferPopup, packId, closeBtn, buyBtn, title, priceTxt, valueTxt, timeNode, timeTxt, rdNode);
};
REGISTER_COMPONENT(OfferPopup);
