#include "menu/chapters/ChapterSelectView.h"

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Template.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Layout.h"
#include "menu/MenuView.h"
#include "menu/campaign/ChapterBgView.h"
#include "meta/campaign/Campaign.h"
#include "ui/UIEvent.h"
#include "ui/motion/FadeOut.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/Rows.h"

void ChapterSelectView::OnCreate() {
    BaseWindow::OnCreate();
    Campaign::RepairProgress();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    const std::vector<Chapter>& chapters = DataManager::Instance().GetRowDataList<Chapter>();
    lastCard = static_cast<int>(chapters.size()) - 1;
    ShowRows(*dots, chapters.size());
    FillRows(*content, chapters, [this](Object& card, const Chapter& row) {
        Instantiate("Chapter" + std::to_string(row.id), &card.GetChild("map"));
        card.Get<Text>("number/label").SetText(row.num);
        card.Get<Button>().onClick.Listen(*this, &ChapterSelectView::Choose, row.id);
    });
}

void ChapterSelectView::OnShow() {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    FillRows(*content, DataManager::Instance().GetRowDataList<Chapter>(),
             [&data](Object& card, const Chapter& row) {
                 card.GetChild("Lock").SetActive(row.id > data.chapterProgress);
             });
    Select(std::clamp(data.chapter - Campaign::FirstChapter, 0, lastCard));
    SettleLayouts();
    strip->SetNormalizedPosition({PosOf(selected), 0.0f});
    ScaleCards(1.0f);
    EventCenter::Broadcast(UIEvent::HID_MENU_VIEW);
}

void ChapterSelectView::OnClose() {
    BaseWindow::OnClose();
    EventCenter::Broadcast(UIEvent::SHOW_MENU_ViEW);
}

void ChapterSelectView::Choose(int chapterId) {
    PlayerData& player = PlayerData::Instance();
    if (chapterId > player.data.chapterProgress) return;
    player.data.chapter = chapterId;
    player.Save();
    GrowIntoMap(content->Child(static_cast<std::size_t>(chapterId - Campaign::FirstChapter)));
    Hide();
    EventCenter::Broadcast(UIEvent::GEM_CHANGE);
}

void ChapterSelectView::GrowIntoMap(const Object& card) const {
    const MenuView* home = MenuView::Find();
    if (!home) return;
    const Rect map = home->GetObject().FindInChildren<ChapterBgView>()->SeenBox();
    const float growth = map.width / card.Rect()->WorldBox().width;
    FlyOff(card, map.Center(), 0.4f, {growth, growth});
    FadeOut::Hold(GetObject(), 0.15f);
}

void ChapterSelectView::OnFrame() {
    const float scrollPos = strip->NormalizedPosition().x;
    if (strip->IsDragged()) {
        const int nearest = std::clamp(RoundHalfEven(scrollPos * static_cast<float>(lastCard)), 0, lastCard);
        if (nearest != selected) Select(nearest);
    } else {
        strip->SetNormalizedPosition({scrollPos + (PosOf(selected) - scrollPos) * 0.1f, 0.0f});
    }
    ScaleCards(std::min(5.0f * Time().realDelta, 1.0f));
}

void ChapterSelectView::Select(int card) {
    selected = card;
    const auto place = static_cast<std::size_t>(card);
    title->SetText(Tools::GetLanguageText(DataManager::Instance().GetRowDataList<Chapter>()[place], "name"));
    for (std::size_t i = 0; i < content->ChildCount(); ++i) {
        content->Child(i).GetChild("choice").SetActive(i == place);
        dots->Child(i).GetChild("on").SetActive(i == place);
    }
}

void ChapterSelectView::ScaleCards(float share) {
    for (int i = 0; i <= lastCard; ++i) {
        Object& card = content->Child(static_cast<std::size_t>(i));
        const float wanted = i == selected ? selectScale : otherScale;
        card.SetLocalScale(Lerp(card.LocalScale(), {wanted, wanted}, share));
    }
}
