#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Object.h"
#include "ui/pages/BaseWindow.h"

/// Marks what the lesson points at with golden corners. Only places on the battlefield get them, as a button
/// is easy to see.
class GuideTargetCell final : public BaseWindow {
public:
    void SetTargetUI(const Rect& target) { Place(target, false); }
    void SetTarget2D(const Rect& target) { Place(target, true); }

private:
    void Place(const Rect& target, bool isFramed);

    Ref<Object> corners;

    FIELDS(GuideTargetCell, corners);
};
REGISTER_COMPONENT(GuideTargetCell);
