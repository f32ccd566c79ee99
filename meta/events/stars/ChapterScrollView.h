#pragma once

#include <vector>

#include "meta/events/stars/ChapterScrollItem.h"
#include "ui/lists/ScrollRectBase.h"
#include "ui/pages/BaseWindow.h"

/// The strip of all chapters in the chapter window. The page in its middle is the chapter that is shown.
class ChapterScrollView final : public BaseWindow {
public:
    void ChangePageByChapterId(int chapterId, bool playAni);
    void RefreshUI();
    /// The page of this chapter, or of the nearest one that exists.
    ChapterScrollItem& ItemOf(int chapterId) const { return *chapterInfos.at(PageOf(chapterId)); }

    /// Sent with the chapter's id when the strip has moved to another page.
    CallBack<int> onChapterChosen;
    CallBack<> onChestOpened;

    void OnCreate() override;
    void OnLateFrame() override;

private:
    std::size_t PageOf(int chapterId) const;
    void EndDragEvent(int page);

    std::vector<Ref<ChapterScrollItem>> chapterInfos;

    Ref<ScrollRectBase> ScrollRect;
    Ref<Object> mask_lock;

    FIELDS(ChapterScrollView, ScrollRect, mask_lock);
};
REGISTER_COMPONENT(ChapterScrollView);
