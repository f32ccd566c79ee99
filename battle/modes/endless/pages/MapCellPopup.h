#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Three map pieces to choose from.
class MapCellPopup final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void InitList();
    void MatchCostText();
    void OnRefreshClickAsync();
    bool DoRefresh();

    Ref<Object> panel;
    Ref<Button> refreshButton;
    Ref<Text> times;
    Ref<Text> cost;
    Ref<Object> costIcon;
    Ref<Object> videoIcon;

    FIELDS(MapCellPopup, panel, refreshButton, times, cost, costIcon, videoIcon);
};
REGISTER_COMPONENT(MapCellPopup);
