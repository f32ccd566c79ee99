/*
 * Follows received rewards through PurchaseResultPopup: how the amounts of several openings add
 * up, when the popup may be closed, and how an offer to watch an advert changes that. The fixture
 * starts a game for each test, and its helpers open the popup and read the amounts on show. One
 * page object serves all openings within a test, so a reference to it stays in use after it was
 * closed.
 */
#include <gtest/gtest.h>

#include <set>

#include "data/save/PlayerData.h"
#include "meta/heroes/roster/NewRoleView.h"
#include "tests/TestGame.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"
#include "ui/rewards/PurchaseResultPopup.h"

namespace {

class ReceivedRewards : public testing::Test {
protected:
    ReceivedRewards() {
        game.BeginPlaying();
        GUIManager::Instance().Init();
    }
    // The three frames let the popup load before it is looked up; a test that wants several
    // rewards to meet during the load calls PurchaseResultPopup::Open directly.
    PurchaseResultPopup& Open(const std::vector<ShowRewardData>& rewards) {
        PurchaseResultPopup::Open(rewards);
        game.RunFrames(3);
        return *GUIManager::Instance().GetUI(UIName::PurchaseResultPopup)->Find<PurchaseResultPopup>();
    }
    static bool IsOpen() { return UIManager::Instance().IsOpen(UIName::PurchaseResultPopup); }
    /// Gives the amounts that the page shows, such as "x5 x20".
    static std::string Shown(const PurchaseResultPopup& page) {
        std::string shown;
        const Object& cells = *page.GetObject().FindBelow("rewardInfoContainer");
        for (std::size_t i = 0; i < cells.ChildCount(); ++i) {
            // Cells left over from a longer list stay as inactive children and must not be
            // counted.
            if (!cells.Child(i).IsActiveSelf()) continue;
            shown += (shown.empty() ? "" : " ") + cells.Child(i).FindBelow("amount")->Find<Text>()->GetText();
        }
        return shown;
    }

    TestGame game;
    const ShowRewardData gold{ShowRewardType::Gold, 0, 12'345}, gems{ShowRewardType::Gem, 0, 20};
};

}  // namespace

TEST_F(ReceivedRewards, AddUpUntilTheWindowCloses) {
    PurchaseResultPopup& page = Open({gold, gems});
    EXPECT_EQ(Shown(page), "x12.3k x20");
    int closed = 0;
    page.closeAction = [&] { ++closed; };
    // The popup is still open, so 20 and 20 gems become x40 in the same cell. After closing, the
    // sum starts again at 20.
    Open({gems});
    EXPECT_EQ(Shown(page), "x12.3k x40");
    page.ClosePage();
    EXPECT_FALSE(IsOpen());
    Open({gems});
    EXPECT_EQ(Shown(page), "x20");
    page.ClosePage();
    // The page was closed twice, but closeAction belongs to one closing only and must not run for
    // the next.
    EXPECT_EQ(closed, 1);
}

// Three requests meet before the first frame, so none may replace another: the gold stays and the
// gems add up to 40. The callback of the second has to run as well, though the page was already
// being loaded.
TEST_F(ReceivedRewards, AndHeroesThatComeWhileTheirPageLoadsAreAllShown) {
    PurchaseResultPopup::Open({gold});
    bool isOffered = false;
    PurchaseResultPopup::Open({gems}, [&](PurchaseResultPopup&) { isOffered = true; });
    EXPECT_EQ(Shown(Open({gems})), "x12.3k x40");
    EXPECT_TRUE(isOffered) << "the second one may have more for an advert";

    NewRoleView::Present(RoleType::MadScientist);
    NewRoleView::Present(RoleType::BombHamster);
    game.RunFrames(3);
    const Object& page = *GUIManager::Instance().GetUI(UIName::NewRoleView);
    std::set<std::string> names;
    // Each click brings the next hero or, after the last, closes the page. Two different names
    // prove that the second hero did not push out the first.
    while (page.IsActive()) {
        names.insert(page.FindBelow("txt_role_name")->Find<Text>()->GetText());
        page.FindBelow("btn_great")->Find<Button>()->Click();
    }
    EXPECT_EQ(names.size(), 2u);
}

TEST_F(ReceivedRewards, StayForASecondWhenThereIsMoreForAnAdvert) {
    PurchaseResultPopup& page = Open({gems});
    int earlier = 0, latest = 0;
    // The inner callback outlives this call, but `watched` refers to the counter of the test,
    // which is still there when the button is clicked.
    const auto offer = [&](int& watched) {
        page.SetBtnVideoGetOnClick([&](bool isWatched) { watched += isWatched ? 1 : 0; },
                                   DTLogEvent::RewardADScene::collectStar, "");
    };
    offer(earlier);
    // Right after an offer a close is ignored, so a hurried tap cannot throw the offer away; 1.1 s
    // later it works.
    page.ClosePage();
    EXPECT_TRUE(IsOpen());
    game.RunSeconds(1.1f);
    page.ClosePage();
    EXPECT_FALSE(IsOpen());

    Open({gems});
    offer(earlier);
    // A later offer replaces the earlier one, so the click may only raise `latest`. Once it is
    // taken up, the page closes without the second's wait.
    offer(latest);
    PlayerData::Instance().data.videoTicketCount = 1;  // is spent instead of watching an advert
    page.GetObject().FindBelow("btn_videoGet")->Find<Button>()->Click();
    EXPECT_EQ(earlier, 0);
    EXPECT_EQ(latest, 1);
    page.ClosePage();
    EXPECT_FALSE(IsOpen());
}
