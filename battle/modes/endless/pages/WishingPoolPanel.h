#pragma once

#include "battle/modes/endless/pages/CardSellOperationUI.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The page where an endless run gets its cards: three packs for blood stones, and the bag that holds them.
class WishingPoolPanel final : public BaseWindow {
public:
    void OnCreate() override;
    void ShowExample(std::string_view) override;
    void OnShow() override;
    void OnClose() override;

private:
    void Refresh();
    void UpdateWishingCard();
    void UpdateCardBagGUI();
    void OnRedrawClick();
    void RefreshWishingPool();
    void BuyBtnClick(int index);
    void Splash(int stonesBefore);
    void TurnWater();
    void FlyToBag(const Object& pack, TrapType trap);

    Ref<Text> txt_bloodStone;
    Ref<Object> node_wishingCard;
    Ref<Button> btn_refresh;
    Ref<Text> txt_rPrice;
    Ref<Object> gifts;
    Ref<Object> flashParticle;
    Ref<Image> whirl;
    Ref<Object> node_cardBag;
    Ref<Text> txt_bagCount;
    Ref<Object> flyingCard;
    Ref<CardSellOperationUI> operationSellUI;
    Ref<Button> btn_close;

    FIELDS(WishingPoolPanel, txt_bloodStone, node_wishingCard, btn_refresh, txt_rPrice, gifts, flashParticle,
           whirl, node_cardBag, txt_bagCount, flyingCard, operationSellUI, btn_close);
};
REGISTER_COMPONENT(WishingPoolPanel);
