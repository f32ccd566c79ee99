#include "battle/modes/BattleScreens.h"

#include "battle/BattlePages.h"
#include "battle/modes/hud/GameView.h"
#include "battle/modes/hud/RebornPopup.h"
#include "battle/modes/result/ResultView.h"
#include "battle/modes/ring/BuildingPopup.h"
#include "battle/modes/rules/BattleResult.h"
#include "core/state/GameManager.h"
#include "engine/scene/Template.h"
#include "ui/pages/GUIManager.h"

namespace {

template <class Page>
Page* FindPage(UIName name) {
    Object* object = GUIManager::Instance().GetUI(name);
    return object ? object->Find<Page>() : nullptr;
}

/// A battle without one of the pages that lead on would never begin or end, so they must all be there.
void OpenGameView() {
    const UIName result = GameModeBase::Make(GameManager::Instance().gameMode)->ResultPage();
    for (const UIName page : {UIName::GameView, UIName::TrapEditView, UIName::RebornPopup, result})
        LoadTemplate(NameOf(page));
    GUIManager::Instance().ShowUI(UIName::GameView);
}

void OpenGuide() {
    GUIManager::Instance().ShowUI(UIName::GuideView, [](Object&) { GameManager::Instance().MatchGuide(); });
}

void ShowBeginning() {
    if (GameView* page = FindPage<GameView>(UIName::GameView)) page->OpenTrapEditView();
}

void ShowNextWavePopup() {
    if (GameView* page = FindPage<GameView>(UIName::GameView)) page->ShowNextWavePopup();
}

void OnScreenTouch() {
    if (GameView* page = FindPage<GameView>(UIName::GameView)) page->OnScreenTouch();
}

void ShowBuild(TileBase& tile, bool isOnlyDemon, bool isMoving) {
    GUIManager::Instance().ShowUI<BuildingPopup>(
        [=, &tile](BuildingPopup& page) { page.ShowBuild(tile, isOnlyDemon, isMoving); });
}

void ShowUpgrade(TileBase& tile) {
    GUIManager::Instance().ShowUI<BuildingPopup>([&tile](BuildingPopup& page) { page.ShowUpgrade(tile); });
}

bool IsRingOpen() {
    const Object* const ring = GUIManager::Instance().GetUI(UIName::BuildingPopup);
    return ring && ring->IsActive();
}

std::optional<Vec2> FindCounter() {
    const Object* const page = GUIManager::Instance().GetUI(UIName::GameView);
    const Object* const counter = page ? page->FindBelow("goldNum") : nullptr;
    return counter ? std::optional(counter->Position()) : std::nullopt;
}

void HideUpgradeOf(const TileBase& tile) {
    BuildingPopup* page = FindPage<BuildingPopup>(UIName::BuildingPopup);
    if (page && page->IsUpgradeOf(tile)) page->Hide();
}

void CloseAll(std::initializer_list<UIName> pages) {
    for (const UIName page : pages)
        GUIManager::Instance().CloseUI(page);
}

void CloseQuestions() {
    CloseAll({UIName::ConfirmView, UIName::PowerView, UIName::SettingViewNew, UIName::SettingView});
}

void CoverBattle() {
    GUIManager::Instance().ShowUI(UIName::ShadeView);
}

void OfferRevive(BattlePages::Step decline) {
    GUIManager::Instance().ShowUI<RebornPopup>([decline = std::move(decline)](RebornPopup& page) {
        GUIManager::Instance().CloseUI(UIName::BuildingPopup);
        page.closeAction = decline;
    });
}

void ShowResult(bool isWin, const BattlePages::Step& settled) {
    CloseAll({UIName::ShadeView, UIName::BuildingPopup, UIName::GameView, UIName::WishingPoolPanel,
              UIName::ChallengeModeBuffPopup, UIName::MapCellPopup});
    GameModeBase& mode = GameModeBase::Current();
    const BattleResult result = mode.Settle(isWin);
    settled();
    GUIManager::Instance().ShowUI<ResultView>(mode.ResultPage(),
                                              [result](ResultView& page) { page.Init(result); });
}

}  // namespace

BattlePages BattleScreens::Pages() {
    BattlePages pages;
    pages.OpenGameView = &OpenGameView;
    pages.OpenGuide = &OpenGuide;
    pages.ShowBeginning = &ShowBeginning;
    pages.ShowNextWavePopup = &ShowNextWavePopup;
    pages.OnScreenTouch = &OnScreenTouch;
    pages.ShowBuild = &ShowBuild;
    pages.ShowUpgrade = &ShowUpgrade;
    pages.IsRingOpen = &IsRingOpen;
    pages.FindCounter = &FindCounter;
    pages.HideUpgradeOf = &HideUpgradeOf;
    pages.CloseQuestions = &CloseQuestions;
    pages.CoverBattle = &CoverBattle;
    pages.OfferRevive = &OfferRevive;
    pages.ShowResult = &ShowResult;
    return pages;
}
