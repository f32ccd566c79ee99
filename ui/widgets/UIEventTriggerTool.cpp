#include "ui/widgets/UIEventTriggerTool.h"

#include "core/Tools.h"

using Tools::GetOrAddComponent;

void UIEventTriggerTool::OnClick(Object& element, const PointerCallBack& callBack, ActionType action) {
    PointerCallBack& onClick = GetOrAddComponent<OnPointerClickEventListener>(element).onClick;
    if (action == ActionType::None) onClick = {};
    onClick += callBack;
}
void UIEventTriggerTool::OnClickDown(Object& element, const PointerCallBack& callBack) {
    GetOrAddComponent<OnPointerPressEventListener>(element).onClickDown = callBack;
}
void UIEventTriggerTool::OnClickUp(Object& element, const PointerCallBack& callBack) {
    GetOrAddComponent<OnPointerPressEventListener>(element).onClickUp = callBack;
}
void UIEventTriggerTool::OnDrag(Object& element, const PointerCallBack& callBack) {
    GetOrAddComponent<OnDragEventListener>(element).onDrag = callBack;
}
