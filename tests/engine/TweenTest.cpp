#include "engine/time/Tween.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

#include "tests/ExpectedErrors.h"
#include "tests/TestScene.h"

TEST(Tween, RunsToItsTargetAndReportsOnce) {
    TestScene scene;
    Object& coin = scene.Create("coin");
    int arrivals = 0;
    MoveTo(coin, {6.0f, 0.0f}, 0.5f).Delay(0.5f).OnDone([&] { ++arrivals; });
    coin.SetPosition({2.0f, 0.0f});  // the motion starts where the coin is after the delay
    scene.RunSeconds(0.5f);
    EXPECT_NEAR(coin.Position().x, 2.0f, 0.1f);
    scene.RunSeconds(0.25f);
    EXPECT_NEAR(coin.Position().x, 4.0f, 0.1f);
    scene.RunSeconds(1.0f);
    EXPECT_EQ(coin.Position().x, 6.0f);
    EXPECT_EQ(arrivals, 1);
}

TEST(Tween, StandsStillWhilePausedUnlessItRunsInRealTime) {
    TestScene scene;
    Object& object = scene.Create("object");
    Time().SetScale(0.0f);
    ScaleTo(object, 3.0f, 1.0f);
    RotateTo(object, 90.0f, 1.0f).InRealTime();
    scene.RunSeconds(1.1f);
    EXPECT_EQ(object.LocalScale().x, 1.0f);
    EXPECT_EQ(object.LocalRotation(), 90.0f);
}

TEST(Tween, KilledOrWithoutTargetItNeverReports) {
    TestScene scene;
    Object& first = scene.Create("first");
    Object& second = scene.Create("second");
    Object& third = scene.Create("third");
    std::string told;
    Tween killed = MoveTo(first, {1.0f, 1.0f}, 0.2f).OnDone([&] { told += "killed "; });
    MoveTo(second, {1.0f, 1.0f}, 0.2f).OnDone([&] { told += "orphaned "; });
    Tween chain = InSequence({ScaleTo(second, 2.0f, 0.1f), After(first, 0.1f, [&] { told += "followed "; })});
    Tween nested = InSequence({After(first, 0.05f), Together({ScaleTo(third, 9.0f, 0.1f)})});
    nested.OnDone([&] { told += "nested "; });
    Tween completed = MoveTo(first, {5.0f, 5.0f}, 9.0f).OnDone([&] { told += "completed "; });
    scene.RunFrames(2);
    killed.Kill();
    second.Destroy();
    KillTweensOf(third);
    completed.Complete();
    scene.RunSeconds(1.0f);
    EXPECT_EQ(told, "completed ");
    EXPECT_FALSE(chain.IsRunning());
    EXPECT_EQ(first.Position().x, 5.0f);
    EXPECT_EQ(third.LocalScale().x, 1.0f);
}

TEST(Tween, AFaultEndsItAlone) {
    TestScene scene;
    const Object& object = scene.Create("object");
    int steps = 0, ends = 0;
    ExpectedErrors::Expect("a tween: no step");
    ValueTo<float>(&object, 0.0f, 1.0f, 0.5f, [&](float) {
        ++steps;
        throw std::runtime_error("no step");
    });
    After(object, 0.1f, [&] { ++ends; });
    scene.RunSeconds(1.0f);
    EXPECT_EQ(steps, 1);
    EXPECT_EQ(ends, 1);
}

TEST(Tween, ChainsPassTheirTimeOnAndRepeat) {
    TestScene scene;
    Object& star = scene.Create("star");
    std::string told;
    const auto tell = [&](const char* word) { return [&told, word] { told += word; }; };
    Tween chain = InSequence({ScaleTo(star, 2.0f, 0.1f).OnDone(tell("grown ")),
                              Together({After(star, 0.1f, tell("short ")), After(star, 0.2f, tell("long "))}),
                              ScaleTo(star, 1.0f, 0.1f)});
    chain.Loops(2).OnDone(tell("end"));
    scene.RunSeconds(0.75f);
    EXPECT_EQ(told, "grown short long grown short long ");
    scene.RunSeconds(0.1f);
    EXPECT_EQ(told, "grown short long grown short long end");
    EXPECT_EQ(star.LocalScale().x, 1.0f);

    float highest = 0.0f, value = 0.0f;
    ValueTo<float>(&star, 0.0f, 10.0f, 0.5f, [&](float now) {
        value = now;
        highest = std::max(highest, now);
    }).Loops(2, true);
    scene.RunSeconds(1.1f);
    EXPECT_GT(highest, 9.0f);
    EXPECT_EQ(value, 0.0f);
}

TEST(Easing, StartsAtZeroAndEndsAtOne) {
    for (const auto& [easing, name] : EnumNames<Easing>) {
        EXPECT_EQ(EasedShare(easing, 0.0f), 0.0f) << name;
        EXPECT_NEAR(EasedShare(easing, 0.0001f), 0.0f, 0.02f) << name;
        EXPECT_NEAR(EasedShare(easing, 0.9999f), 1.0f, 0.02f) << name;
        EXPECT_EQ(EasedShare(easing, 1.0f), 1.0f) << name;
    }
    EXPECT_GT(EasedShare(Easing::OutBack, 0.7f), 1.0f);
}
