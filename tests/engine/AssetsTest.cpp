#include "engine/assets/Assets.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "tests/ExpectedErrors.h"

using testing::Contains;
using testing::HasSubstr;

TEST(Assets, AreFoundByAddressAndNeverOutside) {
    EXPECT_THAT(LoadText("sounds/sounds.json"), HasSubstr("hit"));
    EXPECT_EQ(LoadText("sounds/sounds"), LoadText("sounds/sounds.json"));
    EXPECT_THAT(ListAssets("sounds"), Contains("sounds/ogg/sfx/001_dart_1.ogg"));
    for (const char* address : {"", "/etc/passwd", "../CMakeLists.txt", "sounds/../../content/sprites.txt",
                                "sounds", "sounds/none.json"}) {
        EXPECT_FALSE(HasAsset(address)) << address;
        try {
            LoadText(address);
            ADD_FAILURE() << address;
        } catch (const std::runtime_error& problem) {
            EXPECT_THAT(problem.what(), HasSubstr('"' + std::string(address) + '"'));
        }
    }
    EXPECT_TRUE(ListAssets("..").empty());
}

TEST(Sprites, AreKnownByFolderAndFile) {
    const Sprite* const head = FindSprite("figures/Knight/head");
    ASSERT_TRUE(head);
    EXPECT_EQ(head->size, (Vec2{160, 192}));
    EXPECT_EQ(head->pivot, (Vec2{80, 86}));
    EXPECT_GT(head->texture->Size().x, 0);
    EXPECT_EQ(FindSprite("interface/kit/panel")->bottom, 84);
    ExpectedErrors::Expect("figures/Nobody");
    EXPECT_FALSE(FindSprite("figures/Nobody"));
}
