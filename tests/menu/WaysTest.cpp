#include <gtest/gtest.h>

#include "data/save/PlayerData.h"
#include "menu/MenuView.h"
#include "menu/ways/UIGetWays.h"
#include "tests/TestGame.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

TEST(Ways, CodesMatchExactlyAndLockedWaysAreLeftOut) {
    TestGame game;
    game.BeginPlaying();
    GUIManager& pages = GUIManager::Instance();
    pages.Init();
    EXPECT_FALSE(UIGetWays::GetHomeListTarget(210));
    UIGetWays::GoFunctionPanel("203,G");
    UIGetWays::GoFunctionPanel("203 ");
    game.RunFrames(5);
    EXPECT_FALSE(MenuView::Find());

    UIGetWays::GoFunctionPanel("203,g");
    game.RunFrames(5);
    ASSERT_TRUE(MenuView::Find());
    EXPECT_FALSE(MenuView::Find()->IsOnlyShowMenu());
    for (const int function : {204, 206, 207, 208, 210, 213, 214, 216, 217, 218, 219, 222, 224, 225})
        EXPECT_TRUE(UIGetWays::GetHomeListTarget(function)) << function;

    const auto heightOfWays = [&] {
        pages.ShowAcquisitionRoutePopup(0, 10);
        game.RunFrames(5);
        return pages.GetUI(UIName::AcquisitionRoutePopup)->FindBelow("bg")->Rect()->Height();
    };
    const float withShopAlone = heightOfWays();
    PlayerData::Instance().data.missionProgress = 11005;  // idle rewards are unlocked, dungeons aren't
    EXPECT_FLOAT_EQ(heightOfWays(), withShopAlone + 196.0f);
}
