/*
 * Declares the page for the gold and card dungeons and the state it keeps between taps. `dungeon`
 * and `difficulty` together name what the panel shows, and the button handlers act on that pair.
 * The remaining fields refer to objects on the page that the code fills, shows or hides.
 */
#pragma once

#include "battle/modes/dungeon/Dungeon.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// The two dungeons. For the chosen one it shows a difficulty, with its stars and its chest, and begins the
/// battle.
class DungeonModeView final : public BaseWindow, public Uncovered {
public:
    // Changes only the dungeon. `difficulty` keeps its old value and nothing is redrawn until
    // `OpenDifficultyView` runs.
    void SetDungeonMode(GameMode mode) { dungeon = Dungeon(mode); }
    // Call it after `SetDungeonMode`, because it takes the difficulty and the pictures from the
    // current `dungeon`.
    void OpenDifficultyView();
    /// Makes the earlier chest window, `page`, look like this page's chest.
    void ChestPanelCallback(Object& page);

    void OnCreate() override;
    void OnEnable() override;
    // Tickets may have been bought on the page that lay on top, so the counts are read again.
    void OnUncovered() override { UpdateAttachedALLPanelTicketDisplay(); }
    void OnFrame() override;
    void ShowExample(std::string_view which) override;

private:
    void OnCardModeClick();
    void OpenMode(GameMode mode);
    void UpdateAttachedALLPanelTicketDisplay();
    void ShowDifficulty();
    void OnDifficultyLeftClick();
    // `disTip` suppresses the "locked" tip. It is true when the code itself moves on after a
    // claim.
    void OnDifficultyRightClick(bool disTip);
    void OnDifficultyViewClose() { difficultyView->SetActive(false); }
    void OnChestButtonClick();
    void OnTicketAddBtnClick();
    void OnGoldeModeConfirm();
    void OnGoldModeRaidClic();
    void RefuseForTicket();

    Dungeon dungeon{GameMode::Gold};
    // Counted from 1. The arrow handlers keep it between 1 and `dungeon.DifficultyCount()`.
    int difficulty = 1;

    Ref<Button> close, goldModeButton, cardModeButton, cardUnlockBtn;
    Ref<Text> goldModeTicketNum, cardModeTicketNum;
    Ref<Object> cardModeTicket, cardModeLock;
    Ref<Object> difficultyView, goldModeTop, cardModeTop, difficultyViewList, chestLock;
    Ref<Button> difficultyViewClose, difficultyViewDarken, difficultyViewButton, difficultyViewRaidButton,
        difficultyViewArrowL, difficultyViewArrowR, ticketAddBtn, chestButton;
    Ref<Text> dfTitle, difficultyDifficultyNum, difficultyTicketNum, fightValueText, starsText;
    Ref<Image> ticketIcon, startIcon, raidIcon;
    Ref<Puppet> chestSpineSkeleton;

    // Holds the references to page objects. `dungeon` and `difficulty` aren't in the list, because
    // the code sets them while it runs.
    FIELDS(DungeonModeView, close, goldModeButton, cardModeButton, cardUnlockBtn, goldModeTicketNum,
           cardModeTicketNum, cardModeTicket, cardModeLock, difficultyView, goldModeTop, cardModeTop,
           difficultyViewList, chestLock, difficultyViewClose, difficultyViewDarken, difficultyViewButton,
           difficultyViewRaidButton, difficultyViewArrowL, difficultyViewArrowR, ticketAddBtn, chestButton,
           dfTitle, difficultyDifficultyNum, difficultyTicketNum, fightValueText, starsText, ticketIcon,
           startIcon, raidIcon, chestSpineSkeleton);
};
REGISTER_COMPONENT(DungeonModeView);
