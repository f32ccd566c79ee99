#include "core/sound/SoundManager.h"

#include <gtest/gtest.h>

#include "core/sound/LullenSoundManager.h"
#include "core/sound/SoundContainer.h"
#include "engine/draw/Camera.h"
#include "engine/time/FrameTime.h"
#include "menu/settings/SoundSwitch.h"
#include "tests/TestGame.h"
#include "ui/widgets/OnClickPlaySound.h"
#include "ui/widgets/UIEventTriggerTool.h"

namespace {

class GameSounds : public testing::Test {
protected:
    GameSounds() { sounds.Init(SoundContainer::Game()); }
    Audio* Find(AudioType type, int number, int id) {
        return LullenSoundManager::Instance().GetAudio(type, number, id);
    }

    TestGame game;
    SoundManager& sounds = SoundManager::Instance();
};

}  // namespace

TEST_F(GameSounds, AreSofterFarFromTheCamera) {
    for (const auto& [distance, volume] :
         {std::pair{0.0f, 1.0f}, std::pair{4.45f, 1.0f}, std::pair{5.225f, 0.5f}, std::pair{5.69f, 0.2f},
          std::pair{50.0f, 0.2f}}) {
        EXPECT_NEAR(SoundManager::VolumeAt(distance), volume, 1e-5f) << "at " << distance;
    }
}

TEST_F(GameSounds, BeyondTheLimitTakeThePlaceOfAnEarlierOne) {
    const int number = SoundDefine::Inferno;
    const int limit = SoundContainer::Game().GetItem(number)->maxSoundCount;
    const int first = sounds.PlaySound(number);
    for (int i = 1; i < limit; ++i) {
        game.RunFrames(6);
        sounds.PlaySound(number);
    }
    game.RunFrames(6);
    EXPECT_TRUE(Find(AudioType::Sound, number, first));
    const int newest = sounds.PlaySound(number, 0, 0.5f);
    EXPECT_FALSE(Find(AudioType::Sound, number, first)) << "its owner must not stop the newer one";
    EXPECT_TRUE(Find(AudioType::Sound, number, newest));
    sounds.StopSound(newest, number);
    game.RunFrames(1);
    EXPECT_FALSE(Find(AudioType::Sound, number, newest));
}

TEST_F(GameSounds, ThatBeginTogetherAreHeardAsOne) {
    auto& manager = LullenSoundManager::Instance();
    LullenSoundManager::Request request{
        .maxCount = 2, .clip = SoundContainer::Game().GetItem(SoundDefine::Inferno)->GetAudio(0)};
    const auto play = [&](float volume) -> const SoundSource& {
        request.volume = volume;
        return Find(request.type, request.number, manager.PlayAudio(request))->Source();
    };
    const SoundSource& first = play(0.2f);
    for (const float volume : {0.6f, 0.4f}) {
        EXPECT_EQ(&play(volume), &first);
        EXPECT_EQ(first.Volume(), 0.6f) << "from its first frame on, or it would lose its beginning";
        game.RunFrames(1);
    }

    game.RunSeconds(0.1f);
    const SoundSource& later = play(0.5f);
    game.RunSeconds(0.1f);
    EXPECT_EQ(later.Volume(), 0.5f);
    EXPECT_TRUE(first.IsPlaying());
    EXPECT_EQ(&play(0.5f), &first) << "a third one would be too much";
    EXPECT_TRUE(later.IsPlaying());

    request.loop = true;
    const SoundSource& loop = play(0.3f);
    game.RunFrames(1);
    EXPECT_EQ(loop.Volume(), 0.3f) << "its owner wants to hear it";
}

TEST_F(GameSounds, MusicFadesOverInRealTimeAndSurvivesTheStopOfTheOthers) {
    Time().SetScale(0.0f);
    sounds.PlayBGM(SoundDefine::Main_BGM);
    game.RunSeconds(1.5f);
    auto& manager = LullenSoundManager::Instance();
    sounds.PlayBGM(SoundDefine::Main_BGM);  // must not start again
    EXPECT_TRUE(manager.GetAudio(AudioType::Music, SoundDefine::Main_BGM, 1));
    sounds.PlayBGM(SoundDefine::BGM);
    game.RunSeconds(0.5f);
    EXPECT_TRUE(manager.GetAudio(AudioType::Music, SoundDefine::Main_BGM, 1));
    game.RunSeconds(0.6f);
    EXPECT_FALSE(manager.GetAudio(AudioType::Music, SoundDefine::Main_BGM, 1));
    EXPECT_TRUE(manager.GetAudio(AudioType::Music, SoundDefine::BGM, 2));
    for (const bool isOn : {false, true}) {
        SoundChoice::Flip(true);
        EXPECT_EQ(LullenSoundManager::GlobalVolumes[static_cast<std::size_t>(AudioType::Music)] > 0.0f, isOn);
    }
}

TEST_F(GameSounds, WaitWhileTheyArePreparedOrPausedAndFadeInTheTimeGiven) {
    auto& manager = LullenSoundManager::Instance();
    const LullenSoundManager::Request request{
        .clip = SoundContainer::Game().GetItem(SoundDefine::BGM)->GetAudio(0)};
    Audio& audio = manager.PrepareAudio(request);
    game.RunSeconds(0.2f);
    EXPECT_FALSE(manager.FindAudio(request.type, request.number, request.clip));
    audio.Play();
    game.RunSeconds(0.2f);

    LullenSoundManager::IgnoreDuplicates.fill(true);
    EXPECT_EQ(manager.PlayAudio(request), audio.AudioID);
    LullenSoundManager::IgnoreDuplicates.fill(false);

    manager.PauseAll(request.type);
    const float played = audio.Played();
    game.RunSeconds(0.2f);
    EXPECT_EQ(audio.Played(), played);
    manager.ResumeAll(request.type);
    audio.SetVolume(1.0f, 2.0f, 0.0f);
    game.RunSeconds(0.5f);
    EXPECT_GT(audio.Played(), played);
    EXPECT_NEAR(audio.Volume(), 0.25f, 0.02f);
}

TEST_F(GameSounds, ComeFromTheirSourceAndBeginAnewWithoutIt) {
    game.Create("camera").Add<Camera>();
    Object& bell = game.Create("bell");
    bell.SetPosition({-8.0f, 0.0f});
    auto& manager = LullenSoundManager::Instance();
    LullenSoundManager::Request request{.maxCount = 1,
                                        .clip = SoundContainer::Game().GetItem(SoundDefine::BGM)->GetAudio(0),
                                        .sourceTransform = &bell};
    Audio& audio = *Find(request.type, request.number, manager.PlayAudio(request));
    const auto heard = [&] {
        game.RunFrames(1);
        return std::pair(audio.Source().Volume(), audio.Source().Pan());
    };
    EXPECT_EQ(heard(), std::pair(0.125f, -1.0f));
    audio.Set3DDistances(2.0f, 4.0f);
    EXPECT_EQ(heard(), std::pair(0.5f, -1.0f));
    audio.hearing = {.mute = true, .stereoPan = 0.5f, .sourceTransform = nullptr};
    EXPECT_EQ(heard(), std::pair(0.0f, 0.5f));
    request.sourceTransform = nullptr;
    game.RunSeconds(0.1f);  // so that it is heard by itself
    manager.PlayAudio(request);
    EXPECT_EQ(heard(), std::pair(1.0f, 0.0f));
}

TEST_F(GameSounds, AnyElementCanClick) {
    Object& picture = game.Create("picture");
    picture.Add<OnClickPlaySound>();
    picture.Get<OnPointerClickEventListener>().OnClick({});
    const SoundClip* click = SoundContainer::Game().GetItem(SoundDefine::ui_click)->GetAudio(0);
    EXPECT_TRUE(LullenSoundManager::Instance().FindAudio(AudioType::UISound, SoundDefine::ui_click, click));
}
