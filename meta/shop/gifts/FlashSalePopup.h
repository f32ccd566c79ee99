#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "meta/shop/goods/OfferClock.h"
#include "ui/pages/BaseWindow.h"

struct TimeShop;

/// The weekly sale. Goods that are sold out go to the end of the list.
class FlashSalePopup final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnDestroy() override;

private:
    void ShowAllItem();
    void OnTaken(const TimeShop& row);

    Ref<Button> closeBtn;
    Ref<Object> genItemNode;
    Ref<OfferClock> residueTime;

    FIELDS(FlashSalePopup, closeBtn, genItemNode, residueTime);
};
REGISTER_COMPONENT(FlashSalePopup);
