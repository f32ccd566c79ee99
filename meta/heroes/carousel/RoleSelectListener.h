#pragma once

#include "engine/base/Registration.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerEvents.h"

/// The heroes' portraits in a row, with the shown one large in the middle. A swipe moves to the next
/// portrait, and a tap to the tapped one. The template has only the first portrait; the others are copies of
/// it.
class RoleSelectListener final : public Component, public PressHandler, public DragHandler {
public:
    /// Makes the portraits and shows the hero in use.
    void Launch();
    /// Updates the locks and the mark of the hero in use.
    void CheckUnlock();
    int CurShowRoleIndex() const { return curShowRoleIndex; }

    void OnDisable() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDrag(const PointerEvent&) override { isDrag = true; }

private:
    bool IsLaunched() const { return curShowRoleIndex >= 0; }
    void MovementAssigedItem(int index);
    void OnSwipe(float way);
    void OnTap(Vec2 world);

    int curShowRoleIndex = -1;
    float moveSeconds = 0.25f;
    Easing moveEasing = Easing::OutCubic;
    bool isDrag = false;
    Tween move;

    FIELDS(RoleSelectListener, moveSeconds, moveEasing);
};
REGISTER_COMPONENT(RoleSelectListener);
