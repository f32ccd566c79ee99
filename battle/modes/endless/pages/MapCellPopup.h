#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

class MapCellDeck;

/// Lets the player choose one of three map pieces.
class MapCellPopup final : public BaseWindow {
public:
    /// `onSelect` gets the piece's place in the offer. In an endless run the page calls this by itself.
    void InitUI(MapCellDeck& deck, std::function<void(std::size_t)> onSelect);

    void OnCreate() override;
    void OnShow() override;

private:
    void InitList();
    void Select(int index);
    void MatchCostText();
    void OnRefreshClickAsync();
    bool DoRefresh();

    MapCellDeck* deck = nullptr;  // null unless a choice is open
    std::function<void(std::size_t)> OnSelect;

    Ref<Object> panel;
    Ref<Button> refreshButton;
    Ref<Text> times;
    Ref<Text> cost;
    Ref<Object> costIcon;
    Ref<Object> videoIcon;

    FIELDS(MapCellPopup, panel, refreshButton, times, cost, costIcon, videoIcon);
};
REGISTER_COMPONENT(MapCellPopup);
