#pragma once

#include <string>

#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The bubble with a lesson's words: above what lies in the lower half of the page, else below it.
class GuideTextPopup final : public BaseWindow {
public:
    /// `canSkip`: a tap anywhere goes on, which a bobbing triangle tells.
    void Show(std::string words, bool canSkip);
    /// It leaves the middle as far as its arrow needs to reach the target.
    void SetTargetUI(const Rect& target);
    /// It stays in the middle, without an arrow where that can't reach the target.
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
