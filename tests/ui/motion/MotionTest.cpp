#include <gtest/gtest.h>

#include "core/state/GameManager.h"
#include "tests/TestGame.h"
#include "ui/motion/AdaptBgImageAni.h"
#include "ui/motion/AniScript.h"
#include "ui/motion/EasyAnimationScript.h"

TEST(Motion, TheWallpaperCoversThePageAndDriftsAlikeAtEverySpeed) {
    for (const float speed : {1.0f, 3.0f}) {
        TestGame game;
        GameManager::Instance().SetTimeScale(speed);
        Object& paper = game.Create("paper");
        paper.Add<RectTransform>().SetSize({1080.0f, 2340.0f});
        paper.AddChild("pattern");
        paper.Add<AdaptBgImageAni>();
        game.RunFrames(1);
        ASSERT_EQ(paper.ChildCount(), 121u);
        const float x = paper.Child(1).LocalPosition().x;
        game.RunFrames(60);
        EXPECT_NEAR(paper.Child(1).LocalPosition().x, x + 15.0f, 0.1f);
    }
}

TEST(Motion, WhatPlaysOnceEndsByItself) {
    TestGame game;
    auto& turning = game.Create("wheel").Add<EasyAnimationScript>();
    turning.isAnimated = turning.isRotating = true;
    turning.rotationAngle = 720.0f;
    turning.targetCircleNum = 2;
    int turns = 0;
    turning.doneOneAction.Listen(turning, [&] { ++turns; });
    auto& frames = game.Create("smoke").Add<AniScript>();
    const Sprite pictures[4];
    frames.SpriteArray = {pictures, pictures + 1, pictures + 2, pictures + 3};
    frames.isStart = true;
    frames.isLoop = false;
    const auto& renderer = frames.GetObject().Get<SpriteRenderer>();
    game.RunSeconds(0.25f);
    EXPECT_EQ(renderer.sprite, pictures + 2);
    game.RunSeconds(2.0f);
    EXPECT_FALSE(renderer.IsEnabled());
    EXPECT_EQ(turns, 2);
    EXPECT_FALSE(turning.IsActive());
}
