/*
 * Checks that a player's head shows avatar and frame together or one without the other, and
 * nothing for an id that doesn't exist.
 */
#include <gtest/gtest.h>

#include "data/tables/DataManager.h"
#include "engine/scene/Template.h"
#include "online/ranking/PlayerHeadItem.h"
#include "tests/TestScene.h"

TEST(PlayerHead, ShowsAvatarAndFrameTogetherOrOneAlone) {
    DataManager::Instance().Init();
    const TestScene scene;
    Object& object = Instantiate("PlayerHead");
    auto& head = *object.Find<PlayerHeadItem>();
    // A part can be hidden by switching off its object or by making its colour transparent, so
    // both are looked at.
    const auto isSeen = [&object](const char* part) {
        const Image& picture = *object.FindChild(part)->Find<Image>();
        return picture.GetObject().IsActive() && picture.color.a > 0.0f;
    };
    EXPECT_FALSE(isSeen("avatar")) << "nobody yet";
    head.SetPlayerHead(16601, 16801);
    EXPECT_TRUE(isSeen("avatar") && isSeen("frame"));
    // Passing true hides the other part, here the frame that was visible a moment ago.
    head.SetPlayerAvatar(16602, true);
    EXPECT_TRUE(isSeen("avatar") && !isSeen("frame"));
    head.SetPlayerAvatarFrame(16802, true);
    EXPECT_TRUE(!isSeen("avatar") && isSeen("frame"));
    head.SetPlayerAvatarFrame(-1, false);
    EXPECT_FALSE(isSeen("frame")) << "there is no such frame";
}
