#include "data/rewards/Deal.h"

#include <gtest/gtest.h>

#include "data/save/PlayerData.h"
#include "engine/system/Preferences.h"
#include "tests/TestGame.h"

TEST(Deal, IsStoredWholeOrNotAtAll) {
    TestGame game;
    game.BeginPlaying();
    PlayerData& player = PlayerData::Instance();
    player.SaveNow();
    const auto stored = [] { return Preferences::GetText("PLAYER_DATA"); };
    const std::string before = stored();
    const auto gold = player.data.gold;
    bool canPay = false;
    const Deal deal{.check = [&] { return !player.data.hasOpenGuideChest; },
                    .rewards = {{ShowRewardType::Gold, 0, 70}},
                    .charge = [&] { return canPay; },
                    .mark =
                        [&] {
                            player.data.hasOpenGuideChest = true;
                            player.SaveNow();  // a listener may do this
                            EXPECT_EQ(stored(), before) << "marked, and not yet granted";
                        }};
    EXPECT_FALSE(Settle(deal));
    EXPECT_EQ(player.ToText(), before);

    canPay = true;
    EXPECT_TRUE(Settle(deal));
    EXPECT_FALSE(Settle(deal)) << "a second tap";
    EXPECT_EQ(player.data.gold, gold + 70);
    EXPECT_EQ(stored(), player.ToText());
}
