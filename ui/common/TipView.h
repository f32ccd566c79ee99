#pragma once

#include <string_view>

#include "engine/time/Tween.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// A line that shows for a second, also while the game is paused. Opened through `GUIManager::ShowTipView`.
class TipView final : public BaseWindow {
public:
    void Show(std::string_view message);
    bool IsIdle() const { return !image || !image->IsActiveSelf(); }
    /// Moves down for a younger one.
    void MakeRoom();

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, TipView& tip);

    void FitToText();

    Ref<Text> Msg;
    Ref<Object> image;  // all that is seen of it
    Ref<WidgetGroup> group;
    Tween tween;
    Vec2 home;  // where it appears
    bool isPlaced = false;
    float place = 0.0f;  // below that, to make room
};

template <class Visitor>
void Describe(Visitor& visitor, TipView& tip) {
    visitor("Msg", tip.Msg);
    visitor("Image", tip.image);
    visitor("group", tip.group);
    visitor("home", tip.home);  // a copy is made of a tip that has moved already
    visitor("isPlaced", tip.isPlaced);
}
REGISTER_COMPONENT(TipView);
