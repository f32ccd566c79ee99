#include <gtest/gtest.h>

#include "data/save/PlayerData.h"
#include "engine/ui/Button.h"
#include "meta/board/rules/DiceBattle.h"
#include "meta/board/window/MonopolyCellArea.h"
#include "tests/TestGame.h"
#include "ui/pages/GUIManager.h"

namespace {

/// The open board, with the token in front of the second cage.
class BoardWindow : public testing::Test {
protected:
    BoardWindow() {
        game.BeginPlaying();
        game.Restart();
        GetMonopolyPlayerData().cellIdx = 36;
        GUIManager::Instance().ShowUI<MonopolyCellArea>(UIName::MonopolyEvent,
                                                        [this](MonopolyCellArea& page) { board = &page; });
        game.RunFrames(3);
    }
    static Object* FindOpen(UIName name) {
        Object* page = GUIManager::Instance().GetUI(name);
        return page && page->IsActive() ? page : nullptr;
    }

    TestGame game;
    Ref<MonopolyCellArea> board;
};

}  // namespace

TEST_F(BoardWindow, WaitsForTheCageWhichClosesAfterThreeThrowsAtMost) {
    board->MoveFixedStepsRoutine(1, false, false);
    game.RunSeconds(2.0f);
    ASSERT_TRUE(FindOpen(UIName::MonopolyBattle));
    for (int throws = 0; Object* cage = FindOpen(UIName::MonopolyBattle); ++throws) {
        ASSERT_LT(throws, DiceBattle::MAXCHALLENGETIMES);
        EXPECT_FALSE(board->AcceptInstructionsOrNot());
        cage->FindBelow("battleBtn")->Get<Button>().Click();
        game.RunSeconds(2.1f);
    }
    EXPECT_TRUE(board->AcceptInstructionsOrNot());
    EXPECT_EQ(GetMonopolyPlayerData().controlDiceCount, FindOpen(UIName::PurchaseResultPopup) ? 1 : 0);
}

TEST_F(BoardWindow, TheDesignersToolsGrantNoPrizesAndLeaveTheSavedCell) {
    const std::int64_t gold = PlayerData::Instance().data.gold;
    board->CheckBtn();
    EXPECT_EQ(std::ranges::count(board->ReturnRewards, ShowRewardType::Gold, &ShowRewardData::rewardType), 1);

    board->TestMoveToNextRoutine();
    game.RunSeconds(2.0f);
    EXPECT_FALSE(FindOpen(UIName::MonopolyBattle));

    board->RefreshBtnCalled();
    board->RefreshBtnCalled();
    game.RunSeconds(2.0f);
    EXPECT_EQ(GetMonopolyData().roleClipNum, 1);
    EXPECT_EQ(GetMonopolyPlayerData().cellIdx, 36);
    EXPECT_EQ(PlayerData::Instance().data.gold, gold);

    board->MoveFixedStepsRoutine(1, false, false);
    game.RunSeconds(1.0f);
    EXPECT_EQ(GetMonopolyPlayerData().cellIdx, 38) << "it has set out from where it had crept to";
}
