/*
 * Drives the small motion components with simulated frames and compares the place, scale, angle or
 * picture they reach with values worked out from their settings. Each test builds a TestGame,
 * creates objects with the component on them, sets its public fields and only then lets time run.
 * The tolerances leave room for time that advances in whole frames.
 */
#include <gtest/gtest.h>

#include "core/state/GameManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "tests/TestGame.h"
#include "ui/motion/AdaptBgImageAni.h"
#include "ui/motion/AniScript.h"
#include "ui/motion/ClockAnimation.h"
#include "ui/motion/EasyAnimationScript.h"
#include "ui/motion/GoldFly.h"
#include "ui/motion/Rotate.h"
#include "ui/motion/RotateItem.h"
#include "ui/motion/UIParticleScale.h"

// The same 60 frames must move a tile by 15 units at time scale 1 and at 3, so the drift may not
// follow the game's speed. One frame runs before the tiles are counted and the starting x is read.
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

// Two full turns make 720 degrees, which matches targetCircleNum, so doneOneAction has to fire
// exactly twice before the wheel goes inactive.
TEST(Motion, WhatPlaysOnceEndsByItself) {
    TestGame game;
    auto& turning = game.Create("wheel").Add<EasyAnimationScript>();
    turning.isAnimated = turning.isRotating = true;
    turning.rotationAngle = 720.0f;
    turning.targetCircleNum = 2;
    int turns = 0;
    turning.doneOneAction.Listen(turning, [&] { ++turns; });
    auto& frames = game.Create("smoke").Add<AniScript>();
    // The sprites stay blank because the check below compares only their addresses.
    const Sprite pictures[4];
    frames.SpriteArray = {pictures, pictures + 1, pictures + 2, pictures + 3};
    frames.isStart = true;
    frames.isLoop = false;
    const auto& renderer = frames.GetObject().Get<SpriteRenderer>();
    game.RunSeconds(0.25f);
    // The third picture after 0.25 s means that one picture lasts more than 0.083 s and at most
    // 0.125 s.
    EXPECT_EQ(renderer.sprite, pictures + 2);
    game.RunSeconds(2.0f);
    EXPECT_FALSE(renderer.IsEnabled());
    EXPECT_EQ(turns, 2);
    EXPECT_FALSE(turning.IsActive());
}

// After 0.6 s the needle at speed 100 has turned by 100 * 0.6 = 60 degrees, counted negative, and
// the gold has covered 6 of the 10 units to the counter.
TEST(Motion, NeedlesTurnCoinsSpinAndGoldFlies) {
    TestGame game;
    auto& clock = game.Create("clock").Add<ClockAnimation>();
    clock.longNeedle = clock.GetObject().AddChild("needle");
    clock.longSpeed = 100.0f;
    const Object& coin = game.Create("coin").Add<Rotate>().GetObject();
    auto& purse = game.Create("purse").Add<GoldFly>();
    const Object& gold = purse.GetObject().AddChild("gold").Add<SpriteRenderer>().GetObject();
    auto& counter = game.Create("counter").Add<RectTransform>();
    counter.SetAnchoredPosition({10.0f, 0.0f});
    purse.DoFly(counter);
    game.RunSeconds(0.6f);
    EXPECT_NEAR(clock.longNeedle->LocalRotation(), -60.0f, 2.0f);
    EXPECT_NEAR(coin.LocalScale().x, 0.5f, 0.03f);
    EXPECT_NEAR(gold.Position().x, 6.0f, 0.2f);
}

TEST(Motion, ItemsSpiralInAndGoAndComeAgain) {
    TestGame game;
    Object& whirl = game.Create("whirl");
    const Object& item = whirl.AddChild("item");
    // The whirl stays inactive until items and radius are set, so its first activation already
    // finds them.
    whirl.SetActive(false);
    auto& motion = whirl.Add<RotateItem>();
    motion.items = whirl;
    motion.radius = 70.0f;
    // The second round proves that activation starts the spiral afresh: at 0.5 s the item is again
    // at half the radius, 35 of 70, although the first round left it inactive.
    for (int round = 0; round < 2; ++round) {
        whirl.SetActive(true);
        game.RunSeconds(0.5f);
        EXPECT_NEAR(item.LocalPosition().Length(), 35.0f, 1.5f);
        game.RunSeconds(0.6f);
        EXPECT_FALSE(item.IsActive());
        whirl.SetActive(false);
    }
}

TEST(Motion, AnEffectKeepsItsWidthOnTheScreen) {
    TestGame game;
    auto& camera = game.Create("camera").Add<Camera>();
    const Object& effect = game.Create("effect").Add<UIParticleScale>().GetObject();
    for (const float size : {10.0f, 4.0f}) {
        camera.size = size;
        game.RunFrames(2);
        // The expected ratio is 2340 / 1080 / 20, about 0.108, for both camera sizes, so the scale
        // has to shrink along with the visible width.
        EXPECT_NEAR(effect.LocalScale().x / camera.VisibleRect().width, 2340.0f / 1080.0f / 20.0f, 1e-4f);
    }
}
