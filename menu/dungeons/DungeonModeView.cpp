/*
 * Runs the page on which the player picks a dungeon, looks through its difficulties, claims
 * chests, and spends a ticket on a battle or a sweep. Opening a mode sets `dungeon`, then
 * `difficulty`, and `ShowDifficulty` draws the panel from those two fields, so it has to run again
 * after either changes. The ticket labels are refreshed separately, because tickets also change
 * through other pages and through an event. Battle and sweep share one refusal path, which leads
 * on to the ticket shop when a purchase is still possible.
 */
#include "menu/dungeons/DungeonModeView.h"

#include <algorithm>
#include <array>
#include <memory>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/OneWrite.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/time/Tasks.h"
#include "menu/dungeons/PurchaseTicketPopup.h"
#include "meta/heroes/chests/ChestOpenPanel.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "ui/UIEvent.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/PurchaseResultPopup.h"
#include "ui/widgets/DeveloperKeys.h"

namespace {

// Equals the number of star conditions in a level (`star1` to `star3`). A difficulty counts as
// perfect only at exactly this number.
constexpr int StarsOfADifficulty = 3;

// Takes the receipt by value, because the coroutine is still waiting after the caller's own copy
// has gone. The first popup is closed before the pause, so the doubled rewards appear as a new
// window.
Task<> ShowSecondSweep(Receipt receipt) {
    GUIManager::Instance().CloseUI(UIName::PurchaseResultPopup);
    co_await GameSeconds(0.1f);
    receipt.Show();
}

/// Shows the rewards of a dungeon that was cleared without a battle. A video doubles them once.
void ShowSweep(const Dungeon& dungeon, int difficulty, const Receipt& receipt) {
    // The handler keeps its own copies of the dungeon and the receipt, since the video ends long
    // after `ShowSweep` has returned. The flag sits behind a shared pointer so that every copy of
    // the handler sees the same value.
    const auto onVideo = [=, isDoubled = std::make_shared<bool>(false)](bool isWatched) {
        dungeon.ReportDouble(difficulty, "ADDoublereward", "ad_doublereward");
        // Pays the same rewards a second time: a sweep that gave 100 coins gives 100 more, 200 in
        // all. The check turns down an unwatched video and a repeated doubling, and then no second
        // popup follows.
        const Receipt second = Settle({.source = dungeon.IsGold() ? DTLogEvent::common_source::dungeon_quick
                                                                  : DTLogEvent::common_source::none,
                                       .check = [&] { return isWatched && !*isDoubled; },
                                       .rewards = receipt.rewards,
                                       .mark = [&] { *isDoubled = true; }});
        if (second) (void)ShowSecondSweep(second);
    };
    PurchaseResultPopup::Open(receipt.rewards, [=](PurchaseResultPopup& page) {
        page.SetBtnVideoGetOnClick(onVideo, DTLogEvent::RewardADScene::dungeonDouble,
                                   dungeon.DoubleDetail(difficulty, !dungeon.IsGold()));
    });
}

}  // namespace

void DungeonModeView::OnCreate() {
    BaseWindow::OnCreate();
    close->onClick.Listen(*this, [this] { Hide(); });
    goldModeButton->onClick.Listen(*this, &DungeonModeView::OpenMode, GameMode::Gold);
    cardModeButton->onClick.Listen(*this, &DungeonModeView::OnCardModeClick);
    cardUnlockBtn->onClick.Listen(*this, [] { GUIManager::Instance().ShowTipViewByI2("Common_ComingSoon"); });
    difficultyViewClose->onClick.Listen(*this, &DungeonModeView::OnDifficultyViewClose);
    difficultyViewDarken->onClick.Listen(*this, &DungeonModeView::OnDifficultyViewClose);
    difficultyViewArrowL->onClick.Listen(*this, &DungeonModeView::OnDifficultyLeftClick);
    // The bound `false` is `disTip`: a tap on the arrow may explain why the next difficulty is
    // locked, while the call made after a chest claim stays silent.
    difficultyViewArrowR->onClick.Listen(*this, &DungeonModeView::OnDifficultyRightClick, false);
    chestButton->onClick.Listen(*this, &DungeonModeView::OnChestButtonClick);
    ticketAddBtn->onClick.Listen(*this, &DungeonModeView::OnTicketAddBtnClick);
    difficultyViewButton->onClick.Listen(*this, &DungeonModeView::OnGoldeModeConfirm);
    difficultyViewRaidButton->onClick.Listen(*this, &DungeonModeView::OnGoldModeRaidClic);
    EventCenter::AddListener(UIEvent::MENU_UPDATE_MODETICKET_DISPLAY, this,
                             &DungeonModeView::UpdateAttachedALLPanelTicketDisplay);
}

// Each time the page is enabled it goes back to the gold dungeon with the difficulty panel closed.
// The mode is set before the labels are refreshed, because one of them reads `dungeon`. The card
// entry shows either its tickets or its lock.
void DungeonModeView::OnEnable() {
    SetDungeonMode(GameMode::Gold);
    OnDifficultyViewClose();
    const bool isCardModeOpen = Tools::IsUnlockFunction(Feature::CardDungeon);
    cardModeTicket->SetActive(isCardModeOpen);
    cardModeTicketNum->GetObject().SetActive(isCardModeOpen);
    cardModeLock->SetActive(!isCardModeOpen);
    UpdateAttachedALLPanelTicketDisplay();
}

// An empty name leaves the page as it is. "card" opens the card dungeon, and any other name opens
// the gold one.
void DungeonModeView::ShowExample(std::string_view which) {
    if (!which.empty()) OpenMode(which == "card" ? GameMode::Card : GameMode::Gold);
}

void DungeonModeView::OnFrame() {
    const int change = IsDeveloperKeyDown('+') - IsDeveloperKeyDown('-');
    if (change == 0) return;
    // A reference to the stored count, so the assignment below changes the tickets themselves. The
    // count stops at 0.
    int& tickets = Dungeon(GameMode::Gold).Tickets();
    tickets = std::max(tickets + change, 0);
    UpdateAttachedALLPanelTicketDisplay();
}

// The first two labels belong to fixed dungeons. The third, inside the difficulty panel, follows
// whichever dungeon is chosen.
void DungeonModeView::UpdateAttachedALLPanelTicketDisplay() {
    goldModeTicketNum->SetText(Dungeon(GameMode::Gold).TicketText());
    cardModeTicketNum->SetText(Dungeon(GameMode::Card).TicketText());
    difficultyTicketNum->SetText(dungeon.TicketText());
}

// ---- A difficulty

void DungeonModeView::OnCardModeClick() {
    if (!Tools::IsUnlockFunction(Feature::CardDungeon))
        return GUIManager::Instance().ShowTipByFunctionNeed(Feature::CardDungeon);
    OpenMode(GameMode::Card);
}

void DungeonModeView::OpenMode(GameMode mode) {
    SetDungeonMode(mode);
    OpenDifficultyView();
}

// Expects `dungeon` to be set already. It chooses the starting difficulty itself, so a number left
// over from the other dungeon is never drawn.
void DungeonModeView::OpenDifficultyView() {
    difficulty = dungeon.NextDifficulty();
    difficultyView->SetActive(true);
    dfTitle->SetTerm(dungeon.IsGold() ? "Menu_GoldMine" : "Menu_CardMine");
    goldModeTop->SetActive(dungeon.IsGold());
    cardModeTop->SetActive(!dungeon.IsGold());
    for (const Ref<Image>& icon : {ticketIcon, startIcon, raidIcon})
        icon->SetSprite(dungeon.TicketIcon());
    UpdateAttachedALLPanelTicketDisplay();
    ShowDifficulty();
    // A chest that is earned but unclaimed is opened without a tap. This comes last because a
    // successful claim moves on to the next difficulty and draws the panel again.
    if (dungeon.StarsOf(difficulty) == StarsOfADifficulty && !dungeon.IsChestClaimed(difficulty))
        OnChestButtonClick();
}

void DungeonModeView::ShowDifficulty() {
    const Levels& level = dungeon.LevelOf(difficulty);
    const int earned = dungeon.StarsOf(difficulty);
    const bool isPerfect = earned == StarsOfADifficulty;
    difficultyDifficultyNum->SetText(difficulty);
    // Grows by 1526 with each difficulty: 1526 + 465 = 1991 at difficulty 1, and 3517 at
    // difficulty 2.
    fightValueText->SetText(std::to_string(1526 * difficulty + 465));
    // Stars light up from the top by count, not by which condition was met: with 2 earned, rows 0
    // and 1 are lit and row 2 is not. The separator is left out above the first row.
    FillRows(*difficultyViewList, std::array{level.star1, level.star2, level.star3},
             [earned](Object& line, int id, int index) {
                 line.Get<Text>("Text").SetText(
                     Tools::GetLanguageText(NeededRow<LevelVictoryConditions>(id), "desc"));
                 line.GetChild("StarOn").SetActive(index < earned);
                 line.GetChild("line").SetActive(index > 0);
             });
    starsText->SetText(std::to_string(earned) + "/" + std::to_string(StarsOfADifficulty));
    // Just one of the two buttons is visible: the battle until all stars are earned, the sweep
    // from then on.
    difficultyViewButton->GetObject().SetActive(!isPerfect);
    difficultyViewRaidButton->GetObject().SetActive(isPerfect);
    chestLock->SetActive(!isPerfect);
    chestSpineSkeleton->Play(dungeon.IsChestClaimed(difficulty) ? "await5" : "await3");
    // The arrows disappear only at the ends of the range. A locked next difficulty keeps its
    // arrow, and the click handler decides whether to move.
    difficultyViewArrowL->GetObject().SetActive(difficulty > 1);
    difficultyViewArrowR->GetObject().SetActive(difficulty < dungeon.DifficultyCount());
}

void DungeonModeView::OnDifficultyLeftClick() {
    difficulty = std::max(difficulty - 1, 1);
    ShowDifficulty();
}

// One star on the current difficulty is enough to move on. Without a star the number stays, and
// the tip appears unless `disTip` is true.
void DungeonModeView::OnDifficultyRightClick(bool disTip) {
    if (dungeon.StarsOf(difficulty) > 0) {
        // At the last difficulty the number stays the same, but the redraw still happens. A chest
        // claimed there relies on it to change its look.
        difficulty = std::min(difficulty + 1, dungeon.DifficultyCount());
        ShowDifficulty();
    } else if (!disTip) {
        GUIManager::Instance().ShowTipViewByI2("Menu_DifficultyLocked");
    }
}

void DungeonModeView::OnChestButtonClick() {
    const OneWrite withItsCount;
    const Receipt receipt = dungeon.ClaimChest(difficulty);
    // An empty receipt means nothing was claimed. Asking whether the chest was claimed earlier
    // tells the two reasons apart: already taken, or too few stars.
    if (!receipt)
        return GUIManager::Instance().ShowTipViewByI2(
            dungeon.IsChestClaimed(difficulty) ? "Common_CantRewardsTwice" : "Menu_NeedTreeStar");
    EquipmentChestOpenPanel::Open(receipt.rewards, chestSpineSkeleton->Skin());
    OnDifficultyRightClick(true);
}

void DungeonModeView::ChestPanelCallback(Object& page) {
    auto& panel = page.Get<ChestOpenPanel>();
    panel.CloneChestSpine(chestSpineSkeleton->Skin());
    // The panel is drawn again when the chest window calls back, so the chest and stars match the
    // state at that moment.
    panel.CloseTickCallBack = CallBack<>(this, &DungeonModeView::ShowDifficulty);
}

// ---- For a ticket

void DungeonModeView::OnGoldeModeConfirm() {
    // Serves both dungeons, since it acts on the chosen `dungeon`. A failed entry leaves the panel
    // open and starts no battle.
    if (!dungeon.Enter(difficulty)) return RefuseForTicket();
    DropOff(startIcon->GetObject());
    OnDifficultyViewClose();
    UpdateAttachedALLPanelTicketDisplay();
    GUIManager::Instance().ShowUI(UIName::DungeonRingPopup);
}

void DungeonModeView::OnGoldModeRaidClic() {
    const Receipt receipt = dungeon.Sweep(difficulty);
    if (!receipt) return RefuseForTicket();
    // The labels are refreshed before the rewards appear, so the spent ticket is already gone from
    // the count behind the popup.
    UpdateAttachedALLPanelTicketDisplay();
    ShowSweep(dungeon, difficulty, receipt);
}

// The tip is shown in either case. The shop follows only if a ticket of this mode can still be
// bought.
void DungeonModeView::RefuseForTicket() {
    GUIManager::Instance().ShowTipViewByI2("Common_NoTicket");
    if (CalcUtility::DetectCanBuyModeTicket(dungeon.Mode())) OnTicketAddBtnClick();
}

void DungeonModeView::OnTicketAddBtnClick() {
    GUIManager::Instance().ShowUI<PurchaseTicketPopup>(
        [mode = dungeon.Mode()](PurchaseTicketPopup& page) { page.BrindingMode(mode); });
}
