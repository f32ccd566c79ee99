#pragma once

#include "core/CallBack.h"
#include "engine/ui/PointerEvents.h"

/// Hears of touches on its element and passes them on. A component for each kind, because whoever handles
/// drags, for instance, keeps them from the list around it.
class OnPointerClickEventListener final : public Component, public ClickHandler {
public:
    CallBack<const PointerEvent&> onClick;
    void OnClick(const PointerEvent& event) override { onClick(event); }
};

class OnPointerPressEventListener final : public Component, public PressHandler {
public:
    CallBack<const PointerEvent&> onClickDown;
    CallBack<const PointerEvent&> onClickUp;
    void OnPointerDown(const PointerEvent& event) override { onClickDown(event); }
    void OnPointerUp(const PointerEvent& event) override { onClickUp(event); }
};

class OnDragEventListener final : public Component, public DragHandler {
public:
    CallBack<const PointerEvent&> onDrag;
    void OnDrag(const PointerEvent& event) override { onDrag(event); }
};

/// All of them in one.
class UIEventTriggerListener final : public Component,
                                     public ClickHandler,
                                     public PressHandler,
                                     public DragHandler {
public:
    CallBack<const PointerEvent&> onClick;
    CallBack<const PointerEvent&> onClickDown;
    CallBack<const PointerEvent&> onClickUp;
    CallBack<const PointerEvent&> onDrag;
    void OnClick(const PointerEvent& event) override { onClick(event); }
    void OnPointerDown(const PointerEvent& event) override { onClickDown(event); }
    void OnPointerUp(const PointerEvent& event) override { onClickUp(event); }
    void OnDrag(const PointerEvent& event) override { onDrag(event); }
};

/// Lets any element be touched. Each call takes the place of what was there, unless it says `Add`.
namespace UIEventTriggerTool {

enum class ActionType { None, Add };
using PointerCallBack = CallBack<const PointerEvent&>;

void OnClick(Object& element, const PointerCallBack& callBack, ActionType action = ActionType::None);
void OnClickDown(Object& element, const PointerCallBack& callBack);
void OnClickUp(Object& element, const PointerCallBack& callBack);
void OnDrag(Object& element, const PointerCallBack& callBack);

}  // namespace UIEventTriggerTool
