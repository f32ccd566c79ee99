#pragma once

#include "engine/base/Registration.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerEvents.h"

/// The heroes' portraits in a row, the shown one large in the middle. A swipe goes on by one, a tap to that
/// portrait. Its only child is the first portrait.
class RoleSelectListener final : public Component, public PressHandler, public DragHandler {
public:
    /// Makes the portraits and shows the hero in use.
    void Launch();
    /// Locks and the mark of the hero in use, anew.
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
