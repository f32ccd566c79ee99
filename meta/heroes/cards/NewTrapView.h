/*
 * Declares a view that shows whatever trap row was last given to `Init`, and closes with its
 * button.
 */
#pragma once

#include <string_view>

#include "data/tables/TrapSheets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/cards/TrapCell.h"
#include "ui/pages/BaseWindow.h"

/// Presents a trap that the player has just got for the first time.
class NewTrapView final : public BaseWindow {
public:
    // Call it for each trap to present, since showing the view doesn't fill it. The row is read
    // during the call and no reference to it is stored here.
    void Init(const TrapSheet& sheet);

    void OnCreate() override;
    void ShowExample(std::string_view which) override;

private:
    void TurnCardOver();

    Ref<TrapCell> trapCell;
    Ref<Text> trapName, descText;
    Ref<Button> btnClose;
    Ref<Image> rays;
    Ref<Object> card;

    FIELDS(NewTrapView, trapCell, trapName, descText, btnClose, rays, card);
};
REGISTER_COMPONENT(NewTrapView);
