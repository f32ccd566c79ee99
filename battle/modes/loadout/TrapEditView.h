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

/// Before the first wave: the player chooses the traps that go into the battle.
class TrapEditView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;
    /// The loadout is kept for the next battle.
    void OnClose() override;

    // For the tutorial
    /// Brings that card into sight; the first one when the player hasn't got it.
    Object* GetCardCell(TrapType trap);
    Button& BtnClose() const { return *closeBtn; }
    /// It goes with the next frame.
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
    /// In the list of cards.
    int IndexOf(TrapType trap) const;
    /// The trap as it would fight: lent ones have a level of their own.
    const TrapLoadout::TryTrapData* FindOffer(TrapType trap) const;

    TrapLoadout loadout;
    std::vector<TrapLoadout::TryTrapData> levelTryTrapDatas;  // one draw a battle
    std::vector<bool> tryTrapVideo;                           // whose advert was watched
    std::vector<TrapType> cards;
    TrapType selectTrap = TrapType::Count;
    bool isInit = false;

    Ref<Text> nameText;
    Ref<Text> descText;
    Ref<TrapCell> card;
    Ref<VideoPlayPanel> videoPlayPanel;  // shows what it does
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
