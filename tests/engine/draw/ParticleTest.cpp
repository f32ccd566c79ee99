#include <gtest/gtest.h>

#include "engine/draw/LineRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/time/FrameTime.h"
#include "tests/DrawnScene.h"

namespace {

class ParticleTest : public testing::Test {
protected:
    ParticleTest() {
        system.duration = 1.0f;
        system.rate = 0.0f;
        system.life = 0.5f;
    }

    DrawnScene scene{{100.0f, 100.0f}};
    Object& object = scene.Create("effect");
    ParticleSystem& system = object.Add<ParticleSystem>();
};

}  // namespace

TEST_F(ParticleTest, BurstsComeInTheirCycles) {
    system.bursts = {{0.0f, 3, 4, 0.1f}};
    int stopped = 0;
    system.onStopped = [&] { ++stopped; };
    scene.RunFrames(1);
    EXPECT_EQ(system.Count(), 3u);
    scene.RunSeconds(0.35f);
    EXPECT_EQ(system.Count(), 12u);
    EXPECT_FALSE(system.IsPlaying()) << "nothing more will come";
    EXPECT_TRUE(system.IsAlive());
    scene.RunSeconds(0.6f);
    EXPECT_FALSE(system.IsAlive());
    EXPECT_EQ(stopped, 1);
    system.Play();
    scene.RunFrames(1);
    EXPECT_EQ(system.Count(), 3u);
}

TEST_F(ParticleTest, ALoopGoesOnUntilItIsStopped) {
    system.isLooping = true;
    system.rate = 60.0f;
    system.bursts = {{0.5f, 100}};
    scene.RunSeconds(3.4f);
    EXPECT_NEAR(static_cast<double>(system.Count()), 30.0, 2.0);
    scene.RunSeconds(0.2f);
    EXPECT_NEAR(static_cast<double>(system.Count()), 130.0, 2.0);
    system.Stop();
    EXPECT_TRUE(system.IsAlive());
    system.Clear();
    EXPECT_FALSE(system.IsAlive());
}

TEST_F(ParticleTest, ChildrenPlayAlongAndCountAsAlive) {
    ParticleSystem& child = object.AddChild("sparks").Add<ParticleSystem>();
    system.Stop();
    system.Clear();
    EXPECT_FALSE(system.IsAlive());
    child.playsByItself = false;
    system.Play();
    system.Stop(false);
    EXPECT_TRUE(child.IsPlaying());
    EXPECT_TRUE(system.IsAlive());
    EXPECT_FALSE(system.IsAlive(false));
}

TEST_F(ParticleTest, RunsWhilePausedOnlyInRealTime) {
    system.bursts = {{0.0f, 5}};
    scene.RunFrames(1);
    Time().SetScale(0.0f);
    scene.RunSeconds(1.0f);
    EXPECT_EQ(system.Count(), 5u);
    system.isRealTime = true;
    scene.RunSeconds(1.0f);
    EXPECT_EQ(system.Count(), 0u);
}

TEST_F(ParticleTest, CoinsReachTheirCounterWhichMayEndThemAll) {
    Object& counter = scene.Create("counter");
    system.target = counter;
    system.bursts = {{0.0f, 5}};
    int arrived = 0;
    system.onArrived = [&] {
        if (++arrived == 3) object.DestroyNow();
    };
    scene.RunSeconds(1.0f);
    EXPECT_EQ(arrived, 3);
}

TEST_F(ParticleTest, NothingShowsAroundASoftOneWhateverItsPageHeldBefore) {
    DrawnScene::SoilTexturePage();
    system.bursts = {{0.0f, 1}};
    system.speed = 0.0f;
    system.startSize = 80.0f;
    scene.RunFrames(1);
    const Picture picture = TakePicture();
    EXPECT_GT(picture.At(50, 50).r, 0.9f);
    for (int i = 5; i < 95; ++i) {
        for (const int rim : {9, 10, 11, 88, 89, 90}) {
            EXPECT_LT(picture.At(i, rim).r, 0.02f) << i << ", " << rim;
            EXPECT_LT(picture.At(rim, i).r, 0.02f) << rim << ", " << i;
        }
    }
}

TEST_F(ParticleTest, TheSameSeedLooksTheSame) {
    system.seed = 7;
    system.bursts = {{0.0f, 20}};
    const auto look = [&] {
        system.Clear();
        system.Stop();
        system.Play();
        scene.RunFrames(6);
        return TakePicture().pixels;
    };
    system.startSize = 20.0f;
    system.speed = 60.0f;
    const Pixels first = look();
    EXPECT_EQ(look(), first);
    system.seed = 8;
    EXPECT_NE(look(), first);
}

TEST(LineRenderer, ShowsWidthAndColorAlongItsWay) {
    DrawnScene scene({100.0f, 100.0f});
    LineRenderer& line = scene.Create("line").Add<LineRenderer>();
    line.SetEnds({-40.0f, 0.0f}, {40.0f, 0.0f});
    line.width = 20.0f;
    line.widthCurve = Curve({{0.0f, 1.0f}, {0.5f, 1.0f}, {0.5f, 0.5f}});
    line.color = Gradient({{0.0f, {1.0f, 0.0f, 0.0f, 1.0f}}, {1.0f, {0.0f, 0.0f, 1.0f, 1.0f}}});
    const Picture picture = TakePicture();
    EXPECT_GT(picture.At(12, 58).r, 0.9f);
    EXPECT_EQ(picture.At(12, 61).r, 0.0f);
    EXPECT_NEAR(picture.At(50, 50).r, 0.5f, 0.05f);
    EXPECT_GT(picture.At(87, 53).b, 0.9f);
    EXPECT_EQ(picture.At(87, 57).b, 0.0f);
    EXPECT_EQ(picture.At(92, 50).b, 0.0f);
}

TEST(TrailRenderer, FollowsUntilItIsCleared) {
    DrawnScene scene({100.0f, 100.0f});
    Object& wisp = scene.Create("wisp");
    TrailRenderer& trail = wisp.Add<TrailRenderer>();
    trail.width = 10.0f;
    for (int i = 0; i < 10; ++i) {
        wisp.SetPosition({-40.0f + 4.0f * static_cast<float>(i), 0.0f});
        scene.RunFrames(1);
    }
    EXPECT_GT(TakePicture().At(30, 50).r, 0.2f);
    wisp.SetPosition({40.0f, 0.0f});
    trail.Clear();
    scene.RunFrames(1);
    EXPECT_EQ(TakePicture().At(30, 50).r, 0.0f);
    EXPECT_EQ(TakePicture().At(70, 50).r, 0.0f);
}

TEST(Fields, ChangesOverTimeAreWrittenAsPeopleWould) {
    Curve curve;
    EXPECT_TRUE(FieldText<Curve>::Read("0: 1, 0.5: 2, 1: 0", curve, {}));
    EXPECT_EQ(curve.At(0.25f), 1.5f);
    EXPECT_EQ(curve.At(2.0f), 0.0f);
    EXPECT_EQ(FieldText<Curve>::Write(curve), "0: 1, 0.5: 2, 1: 0");
    EXPECT_TRUE(FieldText<Curve>::Read("0.3", curve, {}));
    EXPECT_EQ(curve.At(0.7f), 0.3f);
    for (const char* wrong : {"", "a", "0: 1, x", "1: 1, 0: 2", "0: 1: 2"}) {
        EXPECT_FALSE(FieldText<Curve>::Read(wrong, curve, {})) << wrong;
    }
    Gradient gradient;
    EXPECT_TRUE(FieldText<Gradient>::Read("0: #FF0000, 1: #0000FF00", gradient, {}));
    EXPECT_EQ(gradient.At(0.5f), (Color{0.5f, 0.0f, 0.5f, 0.5f}));
    std::vector<Burst> bursts;
    EXPECT_TRUE(FieldText<std::vector<Burst>>::Read("0 30, 0.5 10 4 0.04", bursts, {}));
    EXPECT_EQ(bursts, (std::vector<Burst>{{0.0f, 30}, {0.5f, 10, 4, 0.04f}}));
    Between<float> life;
    EXPECT_TRUE(FieldText<Between<float>>::Read("0.5, 1", life, {}));
    EXPECT_EQ(life, (Between<float>{0.5f, 1.0f}));
    EXPECT_FALSE(FieldText<Between<float>>::Read("1, 2, 3", life, {}));
}
