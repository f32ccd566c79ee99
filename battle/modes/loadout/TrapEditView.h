#pragma once

#include <vector>

#include "battle/modes/loadout/TrapEquipList.h"
#include "battle/modes/rules/TrapLoadout.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Text.h"
#include "ui/cards/TrapCell.h"
#include "ui/cards/VideoPlayPanel.h"
#include "ui/pages/BaseWindow.h"

/// The page before the first wave, where the player chooses the traps for the battle.
class TrapEditView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;
    /// Saves the loadout for the next battle.
    void OnClose() override;

    // For the tutorial
    /// Scrolls to the trap's card and returns it; the first card when the player doesn't have the trap.
    Object* GetCardCell(TrapType trap);
    Button& BtnClose() const { return *closeBtn; }
    /// Closes the page in the next frame.
    void ClosePage();
    OPERATIONS(TrapEditView, GetCardCell, BtnClose, ClosePage);

private:
    Routine HideNextFrame();
    void Refresh();
    void FillCard(Object& cell, int index);
    void ShowSelectTrap();
    void ShowGear(int trapRow);
    void OnCardClick(TrapType trap);
    void OnTryTrapClick(std::size_t offer);
    void OnSlotClick(std::size_t slot);
    void OnStartClick();
    void FlyIntoSlot(TrapType trap);
    void PointAtFullSlots();
    /// Returns the trap's index in the list of cards.
    int IndexOf(TrapType trap) const;
    /// Returns the offer that lends this trap, with a level of its own; null when there is none.
    const TrapLoadout::TryTrapData* FindOffer(TrapType trap) const;

    TrapLoadout loadout;
    std::vector<TrapLoadout::TryTrapData> levelTryTrapDatas;  // drawn once for each battle
    std::vector<bool> tryTrapVideo;                           // whether its advert was watched
    std::vector<TrapType> cards;
    TrapType selectTrap = TrapType::Count;
    bool isInit = false;

    Ref<Text> nameText;
    Ref<Text> descText;
    Ref<TrapCell> card;
    Ref<VideoPlayPanel> videoPlayPanel;  // shows what the trap does
    Ref<Object> equipsBg;
    Ref<Object> noAddtion;
    Ref<ListView> list;
    Ref<TrapEquipList> bottom;
    Ref<Button> startBtn;
    Ref<Button> closeBtn;

    FIELDS(TrapEditView, nameText, descText, card, videoPlayPanel, equipsBg, noAddtion, list, bottom,
           startBtn, closeBtn);
};
REGISTER_COMPONENT(TrapEditView);
