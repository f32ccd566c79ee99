#include "meta/events/stars/ChapterScrollView.h"

#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/ui/Button.h"
#include "ui/pages/Rows.h"

void ChapterScrollView::OnCreate() {
    BaseWindow::OnCreate();
    const std::vector<std::string> chapterSps{"pictures/maps/meadow", "pictures/maps/snow",
                                              "pictures/maps/desert",
                                              "pictures/maps/forge"};  // by the column `wall`
    const auto& chapters = DataManager::Instance().GetRowDataList<Chapter>();
    RectTransform& strip = *ScrollRect->content;
    const float pageWidth = strip.GetObject().Child(0).Rect()->Width();
    FillRows<ChapterScrollItem>(
        strip.GetObject(), chapters, [&](ChapterScrollItem& item, const Chapter& chapter, int page) {
            chapterInfos.emplace_back(&item);
            item.Init(chapter, Tools::GetArrayItemSafe(chapterSps, chapter.wall - 1));
            item.GetObject().Rect()->SetAnchoredPosition(
                {ScrollRect->View().Width() * 0.5f + pageWidth * static_cast<float>(page), 0.0f});
            item.GetObject().Get<Button>().onClick.Listen(item, [this, &item, page] {
                ScrollRect->SetPage(page, true);
                if (item.OnOpenChestClick()) onChestOpened();
            });
        });
    const int pages = static_cast<int>(chapters.size());
    strip.SetWidth(ScrollRect->View().Width() + pageWidth * static_cast<float>(pages - 1));
    ScrollRect->SetPageGrid(pageWidth, pages, false, false);
    ScrollRect->EndDragAction.Listen(*this, [this](int page) { EndDragEvent(page); });
}

std::size_t ChapterScrollView::PageOf(int chapterId) const {
    const int page = chapterId - chapterInfos.front()->ChapterId();
    return static_cast<std::size_t>(std::clamp(page, 0, static_cast<int>(chapterInfos.size()) - 1));
}

void ChapterScrollView::ChangePageByChapterId(int chapterId, bool playAni) {
    ScrollRect->SetPage(static_cast<int>(PageOf(chapterId)), playAni);
}

void ChapterScrollView::RefreshUI() {
    for (const Ref<ChapterScrollItem>& item : chapterInfos)
        item->RefreshUI();
}

void ChapterScrollView::EndDragEvent(int page) {
    const int chapter = chapterInfos.at(static_cast<std::size_t>(page))->ChapterId();
    PlayerDataStruct& save = PlayerData::Instance().data;
    mask_lock->SetActive(save.chapterProgress < chapter);
    save.chapter = std::min(chapter, save.chapterProgress);
    onChapterChosen(chapter);
}

void ChapterScrollView::OnLateFrame() {
    const float middle = ScrollRect->View().Width() * 0.5f - ScrollRect->content->AnchoredPosition().x;
    for (const Ref<ChapterScrollItem>& item : chapterInfos) {
        const RectTransform& page = *item->GetObject().Rect();
        const float scale =
            1.0f - 0.2f * std::min(std::abs(page.AnchoredPosition().x - middle) / page.Width(), 1.0f);
        item->GetObject().SetLocalScale({scale, scale});
    }
}
