#pragma once

#include <string_view>

#include "engine/time/Tween.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// A line, or a few, that shows for a moment, also while the game is paused. Open it with
/// `GUIManager::ShowTipView`.
class TipView final : public BaseWindow {
public:
    static inline float shownSeconds = 1.0f;

    void Show(std::string_view message);
    bool IsIdle() const { return !image || !image->IsActiveSelf(); }
    bool DoesShow(std::string_view message) const { return !IsIdle() && Msg->GetText() == message; }
    /// Moves down, to make room for a newer one.
    void MakeRoomFor(const TipView& newer);

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, TipView& tip);

    void FitToText();

    Ref<Text> Msg;
    Ref<Object> image;  // everything that is seen of it
    Ref<WidgetGroup> group;
    Tween tween;
    Vec2 home;  // where new lines appear
    bool isPlaced = false;
    float place = 0.0f;  // how far it has moved down from there
};

template <class Visitor>
void Describe(Visitor& visitor, TipView& tip) {
    visitor("Msg", tip.Msg);
    visitor("Image", tip.image);
    visitor("group", tip.group);
    visitor("home", tip.home);  // needed in copies, which may be made of a line that has moved
    visitor("isPlaced", tip.isPlaced);
}
REGISTER_COMPONENT(TipView);
