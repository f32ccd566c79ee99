#pragma once

#include <functional>

#include "engine/ui/ScrollView.h"

/// A view that scrolls sideways and stops at whole pages, which are counted from 0.
class ScrollRectBase final : public ScrollView {
public:
    ScrollRectBase() {
        isHorizontal = true;
        isVertical = false;
    }

    /// Sets the size and number of the pages. With `useScroll`, a page is as wide as the view. With
    /// `isChangeChildPos`, the content is sized to fit, and each of its children gets a page; the first child
    /// is their background.
    void SetPageGrid(float pageWidth, int count, bool isChangeChildPos, bool useScroll);
    void SetMinAndMaxPageIndex(int min, int max);
    /// Scrolls to a page. Does nothing when the view is there already. `onFinish` is called at the end of
    /// this movement and of all later ones.
    void SetPage(int page, bool animate, std::function<void()> onFinish = {});
    int GetCurPage() const { return currentPage; }
    static int GetNextPage(int currentindex, int pageCount, bool left) {
        return currentindex + (left ? -pageCount : pageCount);
    }

    CallBack<int> BeginDragAction;
    CallBack<const PointerEvent&> DragAction;
    /// Sent during a drag, with the page that it has reached.
    CallBack<int> DragPageAction;
    /// Sent after a drag and by `SetPage`, with the page to which the view moves.
    CallBack<int> EndDragAction;
    CallBack<int> SetPageAction;

    /// A finger that moves further than this in one event turns the page, however short the drag is.
    float SpeedCritical = 20.0f;

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnFrame() override;

private:
    /// Returns the page after a drag: the whole pages that the finger has passed, and `further` ones if it
    /// moved far or fast enough.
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
