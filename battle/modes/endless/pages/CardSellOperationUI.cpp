#include "battle/modes/endless/pages/CardSellOperationUI.h"

#include <algorithm>

#include "battle/modes/dungeon/BuffBubble.h"
#include "battle/modes/endless/WishingPoolOffer.h"
#include "core/state/GameManager.h"
#include "engine/system/Languages.h"
#include "engine/ui/Afterimage.h"

void CardSellOperationUI::OnCreate() {
    BaseWindow::OnCreate();
    darken->onClick.Listen(*this, [this] { Hide(); });
    btn_add->onClick.Listen(*this, [this] { SetCount(oCount + 1); });
    btn_sub->onClick.Listen(*this, [this] { SetCount(oCount - 1); });
    btn_sell->onClick.Listen(*this, &CardSellOperationUI::Sell);
}

void CardSellOperationUI::Show(const Object& place, TrapType trap) {
    GetObject().SetActive(true);
    bubble->Get<BuffBubble>().PointAt(place);
    Light(place);
    oTrapType = trap;
    SetCount(WishingPoolOffer::CardsOf(trap));
}

/// Shows the place in front of the darkened page, with a ring around it.
void CardSellOperationUI::Light(const Object& place) {
    if (litPlace) litPlace->Destroy();
    litPlace = &Afterimage::Of(place, GetObject()).GetObject();
    litPlace->SetSiblingIndex(ring->SiblingIndex() + 1);
    ring->SetPosition(place.Rect()->WorldCenter());
    ring->SetLocalScale(litPlace->LocalScale());
}

void CardSellOperationUI::SetCount(int count) {
    const int held = WishingPoolOffer::CardsOf(oTrapType);
    oCount = std::max(std::min(count, held), 1);
    txt_count->SetText(std::to_string(oCount) + "/" + std::to_string(held));
    txt_refund->SetText(Languages::Translate("Endless_Sell") + " +" +
                        std::to_string(GameManager::CardRefund(oTrapType, oCount)));
}

void CardSellOperationUI::Sell() {
    WishingPoolOffer::Sell(oTrapType, oCount);
    Hide();
    onSold();
}
