#include "ui/lists/ScrollRectBase.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/time/FrameTime.h"

void ScrollRectBase::SetPageGrid(float pageWidth, int count, bool isChangeChildPos, bool useScroll) {
    UsePage = true;
    if (isHorizontal) Page_PerOne = std::max(1.0f, useScroll ? View().Width() : pageWidth);
    Page_Count = count;
    SetMinAndMaxPageIndex(0, count - 1);
    if (!isChangeChildPos) return;
    const float AllWidth = Page_PerOne * static_cast<float>(Page_Max);
    content->SetSize({View().Width() + AllWidth, View().Height()});
    const Object& pages = content->GetObject();
    for (std::size_t i = 1; i < pages.ChildCount(); ++i)
        pages.Child(i).SetLocalPosition(
            content->Box().Center() + Vec2{Page_PerOne * static_cast<float>(i - 1) - AllWidth * 0.5f, 0.0f});
}

void ScrollRectBase::SetMinAndMaxPageIndex(int min, int max) {
    Page_Min = min;
    Page_Max = std::max(min, max);
}

void ScrollRectBase::SetPage(int page, bool animate, std::function<void()> onFinish) {
    if (page == currentPage) return;
    mPageAniFinish = std::move(onFinish);
    currentPage = page;
    SetPageAction(page);
    if (animate) bSendFinish = false;
    if (!animate && isHorizontal) SetNormalizedPosition({PlaceOfPage(), 0.0f});
    EndDragAction(page);
}

void ScrollRectBase::OnBeginDrag(const PointerEvent& event) {
    if (!UseDrag || IsDragged()) return;
    ScrollView::OnBeginDrag(event);
    bSendFinish = false;
    speed = 0.0f;
    BeginDragPos = event.position.x;
    BeginDragAction(currentPage);
}

void ScrollRectBase::OnDrag(const PointerEvent& event) {
    if (!UseDrag) return;
    if (!IsDragged()) OnBeginDrag(event);  // a second finger takes over
    ScrollView::OnDrag(event);
    speed = event.delta.x;
    DragAction(event);
    DragPageAction(UsePage ? PageAfterDrag(event.position.x, 0) : 0);
}

void ScrollRectBase::OnEndDrag(const PointerEvent& event) {
    if (!IsDragged()) return;
    ScrollView::OnEndDrag(event);
    if (IsDragged() || !UsePage) return;
    currentPage = PageAfterDrag(event.position.x, 1);
    EndDragAction(currentPage);
}

int ScrollRectBase::PageAfterDrag(float pointerX, int further) const {
    const float way = std::abs(pointerX - BeginDragPos);
    if (std::abs(speed) <= SpeedCritical && way <= Page_PerOne * 0.5f) return currentPage;
    return std::clamp(
        GetNextPage(currentPage, Truncate(way / Page_PerOne) + further, pointerX > BeginDragPos), Page_Min,
        Page_Max);
}

float ScrollRectBase::PlaceOfPage() const {
    return Page_Count > 1 ? static_cast<float>(currentPage) / static_cast<float>(Page_Count - 1) : 0.0f;
}

void ScrollRectBase::OnFrame() {
    ScrollView::OnFrame();
    if (!UsePage || !isHorizontal || IsDragged() || bSendFinish) return;
    const float goal = PlaceOfPage();
    const float place = Lerp(NormalizedPosition().x, goal, std::min(1.0f, 15.0f * Time().realDelta));
    bSendFinish = Page_Count <= 1 || std::abs(goal - place) * content->Width() < 2.0f;
    SetNormalizedPosition({bSendFinish ? goal : place, 0.0f});
    if (const std::function<void()> onFinish = bSendFinish ? mPageAniFinish : nullptr) onFinish();
}
