#include "engine/puppet/Puppet.h"

#include <gtest/gtest.h>

#include "engine/puppet/PuppetData.h"
#include "engine/time/FrameTime.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestScene.h"

namespace {

/// A toy with a body and an arm, without pictures.
constexpr std::string_view ToyText = R"(
kind striker
    clip attack 0.5
        event Hit 0.2 0.3
        arm turn 0:0 0.2:90 0.5:0
    clip attack2 as attack

puppet TestToy none striker
    size 0.5
    bone body none 0 0
    bone arm body 0 128
    bone hand arm 128 0
    picture body toys/body
    picture arm toys/arm
    skin lv1 default
    skin lv2 default #FFDD88
    name Fire arm
    clip run 0.4 loop
        event step 0 0.2
        body y 0:0 0.2:64

puppet TestDoll none
    bone body none 0 0
    picture body toys/doll
    clip run 1
)";

class PuppetTest : public testing::Test {
protected:
    PuppetTest() : toy(scene.Create("toy").Add<Puppet>()) {
        static const bool isThere = (AddPuppets(ToyText, "test"), true);
        EXPECT_TRUE(isThere && toy.SetFigure("TestToy"));
        toy.onEvent.Listen(toy, [this](std::string_view event) { told += std::string(event) + " "; });
    }
    auto Tell(std::string text) {
        return [this, text] { told += text + " "; };
    }

    TestScene scene;
    Puppet& toy;
    std::string told;
};

}  // namespace

TEST_F(PuppetTest, GoesOnWhenSomebodyWhomItTellsFails) {
    ExpectedErrors::Expect("Puppet: no end");
    toy.Play("attack", PlayMode::Once, [] { throw std::runtime_error("no end"); });
    toy.Queue("run");
    scene.RunSeconds(1.0f);
    EXPECT_TRUE(toy.IsPlaying("run"));
}

TEST_F(PuppetTest, TellsEventsAndTheEndOfWhatPlays) {
    toy.Play("attack", PlayMode::Once, Tell("end"));
    scene.RunSeconds(1.0f);
    EXPECT_EQ(told, "Hit Hit end ");
    EXPECT_TRUE(toy.IsPlaying("attack")) << "it stands at its end";
    told.clear();
    toy.Play("run", PlayMode::Loop, Tell("round"));
    scene.RunSeconds(0.9f);
    EXPECT_EQ(told, "step step round step step round step ");
    told.clear();
    toy.timeScale = 100.0f;
    toy.Play("attack", PlayMode::Once, Tell("end"));
    scene.RunFrames(1);
    EXPECT_EQ(told, "Hit Hit end ") << "nothing is lost in one large step";
}

TEST_F(PuppetTest, NeverReportsTheEndOfWhatWasReplaced) {
    toy.Play("attack", PlayMode::Once, Tell("wrong"));
    scene.RunSeconds(0.25f);
    toy.Play("run", PlayMode::Loop);
    scene.RunSeconds(1.0f);
    toy.Play("attack", PlayMode::Once, Tell("wrong"));
    toy.Stop();
    scene.RunSeconds(1.0f);
    toy.onEvent.Listen(toy, [this](std::string_view event) {
        if (event == "Hit") toy.Play("run");
    });
    told.clear();
    toy.Play("attack", PlayMode::Once, Tell("wrong"));
    scene.RunSeconds(0.22f);
    EXPECT_EQ(told, "Hit step ") << "replaced by who heard its first event";
}

TEST_F(PuppetTest, PlaysItsQueueUnlessSomethingElseComes) {
    toy.Play("attack", PlayMode::Once, Tell("struck"));
    toy.Queue("run", PlayMode::Loop, Tell("ran"));
    scene.RunSeconds(0.45f);
    EXPECT_TRUE(toy.IsPlaying("attack"));
    scene.RunSeconds(0.5f);
    EXPECT_EQ(told, "Hit Hit struck step step ran step ");
    toy.Queue("attack", PlayMode::Once);
    toy.Play("run");
    scene.RunSeconds(1.0f);
    EXPECT_TRUE(toy.IsPlaying("run"));
    toy.Play("jump");
    EXPECT_TRUE(toy.IsPlaying("run")) << "what it can't do changes nothing";
    EXPECT_EQ(toy.FindClip("jump"), nullptr);
}

TEST_F(PuppetTest, StandsStillAndSilentWhileInactiveOrFrozen) {
    toy.Play("attack", PlayMode::Once, Tell("end"));
    toy.GetObject().SetActive(false);
    scene.RunSeconds(1.0f);
    toy.GetObject().SetActive(true);
    toy.timeScale = 0.0f;
    scene.RunSeconds(1.0f);
    toy.timeScale = 1.0f;
    Time().SetScale(0.0f);
    scene.RunSeconds(1.0f);
    Time().SetScale(1.0f);
    EXPECT_EQ(told, "");
    toy.onEvent.Listen(toy, [this](std::string_view) { toy.GetObject().SetActive(false); });
    scene.RunSeconds(1.0f);
    EXPECT_EQ(told, "Hit ") << "switched off by whoever heard the first event";
}

TEST_F(PuppetTest, KeepsItsSkinWhenAnotherIsMissing) {
    EXPECT_EQ(toy.Skin(), "default");
    EXPECT_TRUE(toy.SetSkin("lv2"));
    EXPECT_FALSE(toy.SetSkin("lv3"));
    EXPECT_EQ(toy.Skin(), "lv2");
}

TEST_F(PuppetTest, AimsABoneThatGoesOnMoving) {
    toy.GetObject().SetPosition({3.0f, 1.0f});
    const float unit = 1.2f * 0.5f;  // a tile at half the size
    EXPECT_NEAR(toy.BonePosition("hand").x, 3.0f + unit, 1e-4f);
    EXPECT_NEAR(toy.BonePosition("hand").y, 1.0f + unit, 1e-4f);
    toy.isMirrored = true;
    EXPECT_NEAR(toy.BonePosition("hand").x, 3.0f - unit, 1e-4f);
    toy.isMirrored = false;
    toy.Play("attack", PlayMode::Once);
    scene.RunFrames(6);
    const auto hand = [&] { return toy.BonePosition("hand") - toy.BonePosition("arm"); };
    const Vec2 before = hand();
    EXPECT_LT(before.y, 0.0f) << "forward is clockwise";
    toy.AimBone("Fire", 90.0f);
    EXPECT_LT(Distance(hand(), {-before.y, before.x}), 1e-4f);
    toy.FreeBone("arm");
    EXPECT_EQ(hand(), before);
    EXPECT_FALSE(toy.HasBone("tail"));
}

TEST_F(PuppetTest, BecomesAnotherFigureWhileItPlays) {
    const PuppetClip* attack = toy.FindClip("attack");
    toy.Play(attack, PlayMode::Loop, Tell("wrong"));
    toy.AimBone("arm", 10.0f);
    EXPECT_TRUE(toy.SetFigure("TestDoll"));
    EXPECT_EQ(toy.Clip(), nullptr);
    toy.Play(attack);
    EXPECT_EQ(toy.Clip(), nullptr) << "the doll can't strike";
    toy.Play("run");
    ExpectedErrors::Expect("no puppet 'TestGhost'");
    EXPECT_FALSE(toy.SetFigure("TestGhost"));
    scene.RunSeconds(1.0f);
    EXPECT_EQ(toy.Figure(), "TestDoll");
    EXPECT_EQ(told, "");
}

TEST(PuppetText, NamesFileAndLineOfAFault) {
    ExpectedErrors::Expect("faulty.txt:3: 'fly' is nothing");
    ExpectedErrors::Expect("faulty.txt:4: '0.2' is not time:value");
    AddPuppets("puppet TestFault none\nclip run 1\nbody fly 0:1\nbody x 0.2\n", "faulty.txt");
}
