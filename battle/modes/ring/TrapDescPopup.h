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
    template <class Visitor>
    friend void Describe(Visitor& visitor, TrapDescPopup& popup);

    Ref<Text> title;
    Ref<Text> info;
};

template <class Visitor>
void Describe(Visitor& visitor, TrapDescPopup& popup) {
    visitor("title", popup.title);
    visitor("info", popup.info);
}
REGISTER_COMPONENT(TrapDescPopup);
