#pragma once

#include <cstdint>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The seasonal events behind one button of the home window. A tap unfolds their row above everything else
/// there, and a tap beside the row folds it up.
class EventMenuBtnsMono final : public BaseWindow {
public:
    /// Shows the button while an event is open to the player.
    void CheckAllEventIconStates();

    void OnCreate() override;
    void OnFrame() override;

private:
    void OnLayoutBtnClicked();
    void OnMonopolyEvenetBtnClicked();
    void OnMonopolyEventMissionAndShopBtnClicked();
    void ShowTimeLeft();

    bool isLayoutSpreaded = false;
    std::int64_t shownSeconds = -1;

    Ref<Object> entry;  // the button in the left column
    Ref<Object> SecurityMeasures, beside, LayoutList;
    Ref<Button> monopolyEventBtn, monopolyEventmissionAndShopBtn;
    Ref<Text> monopolyEventRemainTimeText;

    FIELDS(EventMenuBtnsMono, entry, SecurityMeasures, beside, LayoutList, monopolyEventBtn,
           monopolyEventmissionAndShopBtn, monopolyEventRemainTimeText);
};
REGISTER_COMPONENT(EventMenuBtnsMono);
