#pragma once

#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct TrapSheet;

/// The bubble that says what a trap does, beside the place where it was tapped.
class TrapDescPopup final : public BaseWindow {
public:
    /// At the height of `cell`; how far from the page's edge is the page's own choice.
    void Show(const Object& cell, const TrapSheet& row);

private:
    Ref<Text> title;
    Ref<Text> info;

    FIELDS(TrapDescPopup, title, info);
};
REGISTER_COMPONENT(TrapDescPopup);
