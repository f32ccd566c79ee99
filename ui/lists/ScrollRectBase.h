#pragma once

#include <functional>

#include "engine/ui/ScrollView.h"

/// A view that scrolls sideways and comes to rest on whole pages, counted from 0.
class ScrollRectBase final : public ScrollView {
public:
    ScrollRectBase() {
        isHorizontal = true;
        isVertical = false;
    }

    /// `useScroll`: a page is as wide as the view. `isChangeChildPos`: sizes the content and puts its
    /// children, all but the first, which is their background, one on each page.
    void SetPageGrid(float pageWidth, int count, bool isChangeChildPos, bool useScroll);
    void SetMinAndMaxPageIndex(int min, int max);
    /// Nothing for the page that it is on. `onFinish` is told at the end of this glide and of all later ones.
    void SetPage(int page, bool animate, std::function<void()> onFinish = {});
    int GetCurPage() const { return currentPage; }
    static int GetNextPage(int currentindex, int pageCount, bool left) {
        return currentindex + (left ? -pageCount : pageCount);
    }
    void SetUseDrag(bool isUsed);

    Signal<int> BeginDragAction;
    Signal<const PointerEvent&> DragAction;
    /// During a drag: the page that it has come to.
    Signal<int> DragPageAction;
    /// After a drag and after `SetPage`: the page that it goes to.
    Signal<int> EndDragAction;
    Signal<int> SetPageAction;

    /// A finger that moves further than this in one event flicks.
    float SpeedCritical = 20.0f;

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnFrame() override;

private:
    /// The whole pages that the finger has passed, and `further` ones if it went far or fast enough to count.
    int PageAfterDrag(float pointerX, int further) const;
    float PlaceOfPage() const;

    bool UsePage = false;
    bool UseDrag = true;
    float Page_PerOne = 1.0f;
    int Page_Count = 0;
    int Page_Min = 0;
    int Page_Max = 0;
    int currentPage = 0;
    float speed = 0.0f;
    float BeginDragPos = 0.0f;
    bool bSendFinish = false;
    std::function<void()> mPageAniFinish;

    DERIVED_FIELDS(ScrollRectBase, ScrollView, UseDrag, SpeedCritical);
};
REGISTER_COMPONENT(ScrollRectBase);
