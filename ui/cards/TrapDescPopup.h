#pragma once

#include <string>

#include "engine/ui/PointerEvents.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct TrapCharacter;
struct TrapSheet;

/// The bubble that explains a trap or a trait next to the card that was tapped: the widget `TrapDescPopup`. A
/// tap on the bubble hides it.
class TrapDescPopup final : public BaseWindow, public ClickHandler {
public:
    /// Shows it at the height of `cell`. Its distance from the page's edge stays as the page has set it.
    void Show(const Object& cell, const TrapSheet& row);
    /// Shows it above the cell, within the bubble's own parent.
    void ShowInOver(const RectTransform& cell, std::string name, std::string desc);
    void ShowTrapInOver(const RectTransform& cell, const TrapSheet& row);
    /// Shows it for a trait, or hides it when it shows that trait already.
    void ShowTrapCharacter(const RectTransform& cell, const TrapCharacter& row);
    void ShowNormalText(std::string text) { info->SetText(std::move(text)); }

    void OnClick(const PointerEvent& event) override;

private:
    void Say(std::string name, std::string desc);

    int flag = -1;  // row of the trait that it shows

    Ref<Text> title;
    Ref<Text> info;
    Ref<Object> tail;

    FIELDS(TrapDescPopup, title, info, tail);
};
REGISTER_COMPONENT(TrapDescPopup);
