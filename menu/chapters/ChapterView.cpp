#include "menu/chapters/ChapterView.h"

#include <algorithm>
#include <array>

#include "core/EventCenter.h"
#include "core/time/DailyTimer.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "menu/MenuView.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/stars/RedDot_MenuChapterStar_Root.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

namespace {

constexpr std::array DifficultyNames = {"Common_Normal", "Common_Hard", "Common_Nightmare"};

std::size_t IndexOfChapter(int chapterId) {
    return static_cast<std::size_t>(chapterId - Campaign::FirstChapter);
}

}  // namespace

void ChapterView::OnCreate() {
    BaseWindow::OnCreate();
    Campaign::RepairProgress();
    for (const Chapter& row : DataManager::Instance().GetRowDataList<Chapter>())
        Instantiate("Chapter" + std::to_string(row.id), &*chapterBgs);
    closeBtn->onClick.Listen(*this, &ChapterView::GoHome);
    for (Button* left : {&*leftBtn, &icon1->Get<Button>()})
        left->onClick.Listen(*this, &ChapterView::ChapterLeftClick);
    for (Button* right : {&*rightBtn, &icon3->Get<Button>()})
        right->onClick.Listen(*this, &ChapterView::ChapterRightClick);
    for (std::size_t i = 0; i < bottom->ChildCount(); ++i)
        bottom->Child(i).Get<Button>().onClick.Listen(*this, &ChapterView::OnDifficultyClick,
                                                      static_cast<int>(i) + 1);
    chapterScrollView->onChapterChosen.Listen(*this, [this](int chapterId) {
        if (chapterId == chapter) return;
        chapter = chapterId;
        MatchChapter();
        chapterStarReward->RefreshUI(chapter, ChosenDifficulty());
    });
    for (CallBack<>* opened : {&chapterStarReward->onOpened, &chapterScrollView->onChestOpened}) {
        opened->Listen(*this, [this] {  // both show the same chest
            RefreshStarChests();
            RedDot_MenuChapterStar_Root::UpdateDifficultyRedDot(chapter);
        });
    }
}

void ChapterView::OnShow() {
    Tools::PlayChapterBGM();
    const int last = DataManager::Instance().GetRowDataList<Chapter>().back().id;
    chapter = std::clamp(PlayerData::Instance().data.chapter, Campaign::FirstChapter, last);
    MatchChapter();
    RefreshStarChests();
    chapterScrollView->ChangePageByChapterId(chapter, false);
    StartFlyStarAni();
    EventCenter::Broadcast(UIEvent::MissionTaskView_RefreshUI);
    MenuView::menuIndex = 0;
}

void ChapterView::GoHome() {
    Hide();
    GUIManager::Instance().ShowUI(UIName::MenuView, [](Object&) {
        if (DailyTimer* offers = DailyTimer::FindInstance()) offers->DisplayPushPack();
    });
}

// ---- The chapter

void ChapterView::GoToChapter(int chapterId) {
    if (!DataManager::Instance().GetData<Chapter>(chapterId)) return;
    chapter = chapterId;
    PlayerData::Instance().Save();
    MatchChapter();
    Tools::PlayChapterBGM();
    StopFlyStarAni();
    RefreshStarChests();
    chapterScrollView->ChangePageByChapterId(chapter, true);
}

void ChapterView::MatchChapter() {
    const Chapter& row = *DataManager::Instance().GetData<Chapter>(chapter);
    title->SetText(Tools::GetLanguageText(row, "name"));
    ShowIcon(*icon1, chapter - 1);
    ShowIcon(*icon2, chapter);
    ShowIcon(*icon3, chapter + 1);
    MatchMission();
    InitBottom();
    EventCenter::Broadcast(UIEvent::CHAPTER_CHANGE);
    magmaBg->SetActive(row.lava == Campaign::LavaTiles);
    waterSnowBg->SetActive(row.lava == Campaign::SnowTiles);
    waterBg->SetActive(!magmaBg->IsActiveSelf() && !waterSnowBg->IsActiveSelf());
    RedDot_MenuChapterStar_Root::UpdateDifficultyRedDot(chapter);
}

void ChapterView::ShowIcon(Object& icon, int chapterId) const {
    icon.SetActive(DataManager::Instance().GetData<Chapter>(chapterId) != nullptr);
    if (!icon.IsActiveSelf()) return;
    icon.Get<Image>("picture").sprite =
        chapterBgs->Child(IndexOfChapter(chapterId)).Get<Image>("picture").sprite;
    icon.GetChild("Lock").SetActive(chapterId > PlayerData::Instance().data.chapterProgress);
}

void ChapterView::RefreshStarChests() {
    chapterStarReward->RefreshUI(chapter, ChosenDifficulty());
    chapterScrollView->RefreshUI();
}

void ChapterView::StartFlyStarAni() {
    if (!flyPoint) return;
    flyStar.needFly = false;
    ChapterScrollItem& page = chapterScrollView->ItemOf(chapter);
    FlyStarsRoot->onCount.ListenAnew(
        *this, [this, &page] { page.SetProgress(page.StarCount() - FlyStarsRoot->OnTheirWay()); });
    FlyStarsRoot->Begin(flyStar.flyStar, flyPoint->GetObject(), page.Chest());
}

void ChapterView::StopFlyStarAni() {
    FlyStarsRoot->Stop();
    flyStar = {};
}

// ---- Its levels

int& ChapterView::ChosenDifficulty() const {
    int& chosen = PlayerData::Instance().data.chapterDifficulty[chapter];
    chosen = std::max(chosen, 1);
    return chosen;
}

void ChapterView::MatchMission() {
    Tools::HideAllChildren(*chapterBgs);
    Object& map = chapterBgs->Child(IndexOfChapter(chapter));
    map.SetActive(true);
    const Object& marks = map.GetChild("Points");
    std::vector<const Levels*> missions = Campaign::LevelsOf(chapter, ChosenDifficulty());
    missions.resize(std::min(missions.size(), marks.ChildCount()));
    current = flyPoint = nullptr;
    FillRows<ChapterPoint>(*points, missions, [&](ChapterPoint& point, const Levels* level, int index) {
        point.GetObject().SetPosition(marks.Child(static_cast<std::size_t>(index)).Position());
        point.Init(*level);
        if (Campaign::StateOf(*level) == Campaign::LevelState::Next) current = &point;
        if (flyStar.CanFly() && flyStar.id == level->id) flyPoint = &point;
        if (level->id == ChapterBgView::taskLevel) ChapterBgView::taskLevel = -1;  // needs no scrolling here
    });
}

void ChapterView::InitBottom() {
    int highest = 1;
    difficultyMax = 1;
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (level.Chapter != chapter) continue;
        highest = std::max(highest, level.LevelDifficulty);
        if (Campaign::IsWon(level.Need)) difficultyMax = std::max(difficultyMax, level.LevelDifficulty);
    }
    for (int difficulty = 1; difficulty <= static_cast<int>(bottom->ChildCount()); ++difficulty) {
        Object& button = bottom->Child(static_cast<std::size_t>(difficulty - 1));
        button.SetActive(highest > 1 && difficulty <= highest);
        button.GetChild("Lock").SetActive(difficulty > difficultyMax);
        button.Get<Button>().SetInteractable(difficulty != ChosenDifficulty());
    }
}

void ChapterView::OnDifficultyClick(int difficulty) {
    if (difficulty > difficultyMax) {
        const std::vector<const Levels*> easier = Campaign::LevelsOf(chapter, difficulty - 1);
        if (easier.empty()) return;
        TextParameters need;
        need["[difficulty]"] =
            Languages::Translate(DifficultyNames.at(static_cast<std::size_t>(difficulty - 2)));
        need["[Mission]"] = Campaign::NameOf(*easier.back());
        return GUIManager::Instance().ShowTipView(Languages::Translate("Common_UnlockByMission", need));
    }
    ChosenDifficulty() = difficulty;
    MatchMission();
    InitBottom();
    StopFlyStarAni();
    RefreshStarChests();
}
