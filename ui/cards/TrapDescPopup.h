#pragma once

#include <string>

#include "engine/ui/PointerEvents.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct TrapCharacter;
struct TrapSheet;

/// The bubble that says what a trap or a trait does, at the card that was tapped: the widget `TrapDescPopup`.
/// A tap on it hides it.
class TrapDescPopup final : public BaseWindow, public ClickHandler {
public:
    /// At the height of `cell`; how far from the page's edge is the page's own choice.
    void Show(const Object& cell, const TrapSheet& row);
    /// Above the cell, inside its own parent.
    void ShowInOver(const RectTransform& cell, std::string name, std::string desc);
    void ShowTrapInOver(const RectTransform& cell, const TrapSheet& row);
    /// The same trait again hides it.
    void ShowTrapCharacter(const RectTransform& cell, const TrapCharacter& row);
    void ShowNormalText(std::string text) { info->SetText(std::move(text)); }

    void OnClick(const PointerEvent& event) override;

private:
    void Say(std::string name, std::string desc);

    int flag = -1;  // the trait that it shows

    Ref<Text> title;
    Ref<Text> info;
    Ref<Object> tail;

    FIELDS(TrapDescPopup, title, info, tail);
};
REGISTER_COMPONENT(TrapDescPopup);
