/*
 * Declares the ticket shop, which works on one dungeon at a time and draws its counts again
 * whenever it is shown or uncovered.
 */
#pragma once

#include "battle/modes/dungeon/Dungeon.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// Sells one more ticket of a dungeon, for gems or an ad, a few times a day.
class PurchaseTicketPopup final : public BaseWindow, public Uncovered {
public:
    // Only sets the dungeon. The page shows it at the next `UpdateCanBuyCount`, so call this
    // before the page is drawn.
    void BrindingMode(GameMode mode) { dungeon = Dungeon(mode); }

    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { UpdateCanBuyCount(); }

private:
    void UpdateCanBuyCount();
    void GemBuyClick();
    void FreeBuyClick();
    void ShowBought();

    // Gold is only the starting value, used until `BrindingMode` chooses.
    Dungeon dungeon{GameMode::Gold};

    Ref<Text> heldText, gemResidue, freeResidue, gemBuyConsume;
    Ref<Button> gemBuyBtn, freeBuyBtn, closeBtn;
    Ref<Image> heldIcon, TicketIcon, TicketIcon2;

    FIELDS(PurchaseTicketPopup, heldText, gemResidue, freeResidue, gemBuyConsume, gemBuyBtn, freeBuyBtn,
           closeBtn, heldIcon, TicketIcon, TicketIcon2);
};
REGISTER_COMPONENT(PurchaseTicketPopup);
