#include <gtest/gtest.h>
#include <unistd.h>

#include <chrono>
#include <deque>
#include <filesystem>
#include <thread>

#include "engine/assets/Assets.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "engine/time/FrameTime.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestScene.h"

namespace {

const SoundClip* Dart() {
    return FindSoundClip("sounds/ogg/sfx/001_dart_1.ogg");
}  // 0.16 seconds
const SoundClip* Music() {
    return FindSoundClip("sounds/ogg/music/menu.ogg");
}

/// All rules must hold with a sound device and without.
class SoundTest : public testing::TestWithParam<bool> {
protected:
    SoundTest() {
        if (GetParam()) OpenSound();
    }
    ~SoundTest() override { CloseSound(); }

    TestScene scene;
};
INSTANTIATE_TEST_SUITE_P(Device, SoundTest, testing::Bool());

}  // namespace

TEST_P(SoundTest, PlaysToItsEndInRealTime) {
    ASSERT_NE(Dart(), nullptr);
    Time().SetScale(0.0f);
    SoundSource source;
    source.SetClip(Dart());
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    scene.RunSeconds(0.1f);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.Position(), 0.1f, 0.02f);
    source.Pause();
    scene.RunSeconds(1.0f);
    EXPECT_TRUE(source.IsPaused());
    EXPECT_NEAR(source.Position(), 0.1f, 0.02f);
    source.Resume();
    source.SetPitch(0.1f);
    scene.RunSeconds(0.3f);
    EXPECT_TRUE(source.IsPlaying()) << "slower";
    scene.RunSeconds(0.8f);
    EXPECT_FALSE(source.IsPlaying());

    source.SetPitch(1.0f);
    source.SetLoop(true);
    source.Play();
    scene.RunSeconds(1.0f);
    EXPECT_TRUE(source.IsPlaying());
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_P(SoundTest, MusicFadesAndJumps) {
    ASSERT_NE(Music(), nullptr);
    SoundSource source;
    source.SetClip(Music());
    source.SetLoop(true);
    source.SetVolume(0.0f);
    source.Play();
    source.FadeTo(0.65f, 1.0f);
    scene.RunSeconds(0.5f);
    EXPECT_NEAR(source.Volume(), 0.325f, 0.02f);
    scene.RunSeconds(0.6f);
    EXPECT_EQ(source.Volume(), 0.65f);
    source.SetPosition(Music()->Seconds() - 0.5f);
    scene.RunSeconds(1.0f);
    EXPECT_NEAR(source.Position(), 0.5f, 0.05f) << "begins again";
}

TEST_P(SoundTest, MoreSoundsThanTheDeviceCanMixAllEnd) {
    std::deque<SoundSource> sources(300);
    for (SoundSource& source : sources) {
        source.SetClip(Dart());
        source.Play();
    }
    scene.RunFrames(5);
    for (const SoundSource& source : sources)
        EXPECT_TRUE(source.IsPlaying());
    sources.pop_front();
    scene.RunSeconds(0.3f);
    for (const SoundSource& source : sources)
        EXPECT_FALSE(source.IsPlaying());
}

TEST(SoundClip, ThatIsEmptiedWhilePlayingIsSilentAndLetsTheGameEnd) {
    TestScene scene;
    const std::filesystem::path folder = std::filesystem::temp_directory_path();
    const std::string name = "pegs_music_" + std::to_string(getpid()) + ".ogg";
    std::filesystem::copy_file(AssetPath(Music()->Address()), folder / name);
    const std::filesystem::path usual = SetAssetFolder(folder);
    const SoundClip music(name);
    SetAssetFolder(usual);
    OpenSound();
    {
        SoundSource source;
        source.SetClip(&music);
        source.SetLoop(true);
        source.Play();
        scene.RunFrames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        std::filesystem::resize_file(folder / name, 0);
        std::this_thread::sleep_for(std::chrono::seconds(2));  // it has a second in store
    }
    CloseSound();
    std::filesystem::remove(folder / name);
}

TEST(SoundClip, SaysWhichFileIsMissing) {
    ExpectedErrors::Expect("sounds/nothing.ogg");
    EXPECT_EQ(FindSoundClip("sounds/nothing.ogg"), nullptr);
    SoundSource source;
    source.SetClip(nullptr);
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
}
