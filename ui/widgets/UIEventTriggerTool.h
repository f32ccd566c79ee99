#pragma once

#include "engine/base/CallBack.h"
#include "engine/ui/PointerEvents.h"

/// These pass on the touches on their element. There is a component for each kind, because one that handles
/// drags, for example, keeps them from the list around it.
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

/// Passes on touches of all kinds.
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

/// Let any element react to touches. Each call replaces the callback before it, unless it says `Add`.
namespace UIEventTriggerTool {

enum class ActionType { None, Add };
using PointerCallBack = CallBack<const PointerEvent&>;

void OnClick(Object& element, const PointerCallBack& callBack, ActionType action = ActionType::None);
void OnClickDown(Object& element, const PointerCallBack& callBack);
void OnClickUp(Object& element, const PointerCallBack& callBack);
void OnDrag(Object& element, const PointerCallBack& callBack);

}  // namespace UIEventTriggerTool
