#pragma once

#include "data/GameTypes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The bubble over a place of the card bag, where the player chooses how many of its cards to sell.
class CardSellOperationUI final : public BaseWindow {
public:
    /// Opens the bubble with all of the trap's cards chosen.
    void Show(const Object& place, TrapType trap);

    CallBack<> onSold;

    void OnCreate() override;

private:
    void Light(const Object& place);
    void SetCount(int count);
    void Sell();

    TrapType oTrapType = TrapType::Count;
    int oCount = 0;
    Ref<Object> litPlace;

    Ref<Object> ring;
    Ref<Object> bubble;
    Ref<Button> darken;
    Ref<Button> btn_sell;
    Ref<Button> btn_add;
    Ref<Button> btn_sub;
    Ref<Text> txt_count;
    Ref<Text> txt_refund;

    FIELDS(CardSellOperationUI, ring, bubble, darken, btn_sell, btn_add, btn_sub, txt_count, txt_refund);
};
REGISTER_COMPONENT(CardSellOperationUI);
