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
    EXPECT_FALSE(UIGetWays::GetHomeListTarget(Feature::DailyMissions));
    UIGetWays::GoFunctionPanel("203,G");
    UIGetWays::GoFunctionPanel("203 ");
    game.RunFrames(5);
    EXPECT_FALSE(MenuView::Find());

    UIGetWays::GoFunctionPanel("203,g");
    game.RunFrames(5);
    ASSERT_TRUE(MenuView::Find());
    EXPECT_FALSE(MenuView::Find()->IsOnlyShowMenu());
    for (const Feature feature :
         {Feature::Talents, Feature::FlashSale, Feature::NewcomerPacks, Feature::Offers,
          Feature::DailyMissions, Feature::PiggyBank, Feature::IdleRewards, Feature::GoldDungeon,
          Feature::GrowthFund, Feature::CardDungeon, Feature::Blessings, Feature::EndlessChallenge,
          Feature::SevenDays, Feature::Equipment})
        EXPECT_TRUE(UIGetWays::GetHomeListTarget(feature)) << NameOf(feature);

    const auto heightOfWays = [&] {
        pages.ShowAcquisitionRoutePopup(AcquisitionType::Gold, 10);
        game.RunFrames(5);
        return pages.GetUI(UIName::AcquisitionRoutePopup)->FindBelow("bg")->Rect()->Height();
    };
    const float withShopAlone = heightOfWays();
    PlayerData::Instance().data.missionProgress = 11005;  // idle rewards are unlocked, dungeons aren't
    EXPECT_FLOAT_EQ(heightOfWays(), withShopAlone + 196.0f);
}
