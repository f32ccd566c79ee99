#include <gtest/gtest.h>

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "menu/Stamina.h"
#include "tests/TestGame.h"

namespace {

constexpr std::int64_t Minute = 60'000;

class StaminaOfAPlayer : public testing::Test {
protected:
    StaminaOfAPlayer() { game.BeginPlaying(); }

    TestGame game;
    PlayerDataStruct& data = PlayerData::Instance().data;
};

}  // namespace

TEST_F(StaminaOfAPlayer, ReturnsPointByPointAlsoWhileTheGameIsClosed) {
    struct Case {
        int held, minutesAgo, then;
        std::int64_t left;
    };
    const std::int64_t now = Tools::GetTimestamp();
    for (const Case& test : {Case{20, 17, 23, 3 * Minute}, Case{0, 121, 24, 4 * Minute}, Case{29, 5, 30, 0},
                             Case{20, 100'000, 30, 0}, Case{35, 30, 35, 0}}) {
        data.power = test.held;
        data.powerTime = now - test.minutesAgo * Minute;
        EXPECT_EQ(Stamina::Recover(now), test.left) << test.held;
        EXPECT_EQ(data.power, test.then) << test.held;
        EXPECT_EQ(data.powerTime == 0, test.left == 0) << test.held;
    }
}

TEST_F(StaminaOfAPlayer, BeginsToReturnWhenTheLimitHasRisen) {
    data.power = 25;  // was the limit until now, so no time is counted
    data.powerTime = 0;
    EXPECT_EQ(Stamina::Recover(Tools::GetTimestamp()), 5 * Minute);
}

TEST_F(StaminaOfAPlayer, IsSoldForGemsAndGoesBeyondTheLimit) {
    data.power = 30;
    data.gem = 30;
    EXPECT_EQ(Stamina::BuyWithGems(), Stamina::Purchase::Done);
    EXPECT_EQ(data.power, 45);
    EXPECT_EQ(data.gem, 0);
    EXPECT_EQ(Stamina::BuyWithGems(), Stamina::Purchase::TooFewGems);
    data.gem = 30;
    data.powerGemCount = 999;
    EXPECT_EQ(Stamina::BuyWithGems(), Stamina::Purchase::NoneLeftToday);
    EXPECT_EQ(data.power, 45);
}
