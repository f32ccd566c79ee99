/*
 * Checks which player names are accepted and what changing one costs, and in which order avatars
 * and frames are listed.
 */
#include <gtest/gtest.h>

#include "online/profile/PlayerName.h"
#include "online/profile/ProfileLooks.h"
#include "tests/TestPlayer.h"

TEST(PlayerName, HasOneToFifteenUnitsAndNoWhiteSpace) {
    // Length is counted in UTF-16 units, where the emoji takes two: 13 + 2 = 15 still fits, while
    // 14 + 2 = 16 below doesn't. Markup is allowed in a name.
    for (const char* name :
         {"a", "123456789012345", "九尾の狐九尾の狐九尾の狐九尾の", "<size=900>", "1234567890123😀"})
        EXPECT_TRUE(PlayerName::VerifyFormat(name)) << name;
    for (const char* name : {"", "1234567890123456", "12345678901234😀", "a b", "a\n", "a\u3000b", "a\u00A0"})
        EXPECT_FALSE(PlayerName::VerifyFormat(name)) << name;
}

TEST(PlayerName, IsChangedOnceForFreeAndThenForGems) {
    using enum PlayerName::Outcome;
    const TestPlayer player;
    player->data.gem = 499;
    // A refused name costs nothing and doesn't use up the free change, which the next line still
    // gets.
    EXPECT_EQ(PlayerName::Change("a b"), InvalidName);
    EXPECT_EQ(PlayerName::Change("Mira"), Changed);
    EXPECT_EQ(PlayerName::Change("Oak"), NoGem);
    // Exactly the price is enough, and it leaves 0 gems.
    EXPECT_EQ(++player->data.gem, 500);
    EXPECT_EQ(PlayerName::Change("Oak"), Changed);
    EXPECT_EQ(player->data.gem, 0);
    EXPECT_EQ(player->data.playerName, "Oak");
}

TEST(ProfileLooks, ComeOwnedFirstAndSayHowTheOthersAreWon) {
    using namespace ProfileLooks;
    const TestPlayer player;
    player->GetProfile();
    player->AddProfileFrame(16806);
    // The two owned frames, 16801 and 16806, come first, then the rest by id.
    EXPECT_EQ(InOrder(Kind::Frame), (std::vector{16801, 16806, 16802, 16803, 16804, 16805, 16807, 16808}));
    EXPECT_TRUE(IsNew(Kind::Frame, 16806));
    MarkSeen(Kind::Frame, 16806);
    EXPECT_FALSE(IsNew(Kind::Frame, 16806));
    EXPECT_EQ(UnlockText(Kind::Avatar, 16602), "Win the Mad Professor");
}
