#pragma once

#include <string>

#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The bubble with a lesson's text. It lies above a target in the lower half of the page, and below any
/// other.
class GuideTextPopup final : public BaseWindow {
public:
    /// With `canSkip`, a tap anywhere goes on; a bobbing triangle shows that.
    void Show(std::string words, bool canSkip);
    /// Places the bubble at an element. It leaves the page's middle only as far as its arrow needs to reach
    /// the element.
    void SetTargetUI(const Rect& target);
    /// Places the bubble at a place on the battlefield. It stays in the page's middle, and has no arrow when
    /// that can't reach the place.
    void SetTarget2D(const Rect& target);
    void ShowOnlyText(float offset);
    bool IsBelowTarget() const { return GetObject().IsActiveSelf() && !isUp; }

    void OnFrame() override;

private:
    void PlaceBeside(const Rect& target, float x);

    bool isUp = true;

    Ref<RectTransform> box;
    Ref<Object> arrow;
    Ref<Object> arrowUp, arrowDown;
    Ref<Text> text;
    Ref<Object> nextIcon;

    FIELDS(GuideTextPopup, box, arrow, arrowUp, arrowDown, text, nextIcon);
};
REGISTER_COMPONENT(GuideTextPopup);
