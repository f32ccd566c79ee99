#include "menu/home/EventMenuBtnsMono.h"

#include <utility>

#include "core/time/TimeLeft.h"
#include "engine/time/Tween.h"
#include "meta/board/MonopolyMissionAndShopMono.h"
#include "meta/board/rules/BoardSeason.h"
#include "ui/pages/GUIManager.h"

void EventMenuBtnsMono::OnCreate() {
    BaseWindow::OnCreate();
    for (Button* button : {entry->FindInChildren<Button>(), &SecurityMeasures->Get<Button>()})
        button->onClick.Listen(*this, &EventMenuBtnsMono::OnLayoutBtnClicked);
    monopolyEventBtn->onClick.Listen(*this, &EventMenuBtnsMono::OnMonopolyEvenetBtnClicked);
    monopolyEventmissionAndShopBtn->onClick.Listen(
        *this, &EventMenuBtnsMono::OnMonopolyEventMissionAndShopBtnClicked);
    CheckAllEventIconStates();
}

void EventMenuBtnsMono::CheckAllEventIconStates() {
    BoardSeason::DropDiceAfterEnd();
    entry->SetActive(BoardSeason::IsOpen());
}

void EventMenuBtnsMono::OnLayoutBtnClicked() {
    isLayoutSpreaded = !isLayoutSpreaded;
    KillTweensOf(*LayoutList);
    SecurityMeasures->SetActive(isLayoutSpreaded);
    beside->SetActive(true);
    beside->SetPosition(entry->Position());
    const float shrunk = entry->Rect()->WorldBox().width / beside->Rect()->WorldBox().width;
    beside->SetLocalScale(beside->LocalScale() * shrunk);  // as the home page is on a short screen
    ShowTimeLeft();
    ScaleTo(*LayoutList, {isLayoutSpreaded ? 1.0f : 0.01f, 1.0f}, 0.25f).OnDone([this] {
        beside->SetActive(isLayoutSpreaded);
    });
}

void EventMenuBtnsMono::OnMonopolyEvenetBtnClicked() {
    if (!isLayoutSpreaded) return;
    GUIManager::Instance().ShowUI(UIName::MonopolyEvent);
    OnLayoutBtnClicked();
}

void EventMenuBtnsMono::OnMonopolyEventMissionAndShopBtnClicked() {
    if (!isLayoutSpreaded) return;
    GUIManager::Instance().ShowUI<MonopolyMissionAndShopMono>(UIName::MonopolyMisssionAndShop,
                                                              [](auto& page) { page.ShopButtonOnClicked(); });
    OnLayoutBtnClicked();
}

void EventMenuBtnsMono::OnFrame() {
    if (isLayoutSpreaded) ShowTimeLeft();
}

void EventMenuBtnsMono::ShowTimeLeft() {
    const std::optional<BoardSeason::Times> season = BoardSeason::FindTimes();
    const std::int64_t seconds = season ? season->left.count() / 1000 : 0;
    if (std::exchange(shownSeconds, seconds) == seconds) return;
    if (seconds == 0) return monopolyEventRemainTimeText->SetTerm("TimeOut");
    monopolyEventRemainTimeText->SetText(TimeLeft::Text(seconds));
}
