#include "core/sound/LullenSoundManager.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/sound/SoundClip.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float MusicFadeSeconds = 1.0f;
constexpr double TogetherSeconds = 0.05;  // sounds that begin so close to each other are heard as one

float VolumeOf(std::size_t type) {
    return LullenSoundManager::GlobalVolumes[type] * LullenSoundManager::GlobalVolume;
}

}  // namespace

// ---- One sound

void Audio::Play() {
    isStopping = false;
    isActivated = false;
    volume = 0.0f;
    FadeTo(initTargetVolume, fadeSeconds);
    source.SetVolume(0.0f);  // until the first update knows the global volume
    source.Play();
}

void Audio::FadeTo(float target, float seconds) {
    targetVolume = target;
    fadeSpeed = seconds > 0.0f ? std::abs(target - volume) / seconds : 0.0f;
}

void Audio::Stop() {
    isStopping = true;
    FadeTo(0.0f, fadeSeconds);
}

void Audio::SetVolume(float newVolume) {
    SetVolume(newVolume, fadeSeconds);
}

void Audio::SetVolume(float newVolume, float seconds) {
    FadeTo(std::clamp(newVolume, 0.0f, 1.0f), seconds);
}

void Audio::SetVolume(float newVolume, float seconds, float startVolume) {
    volume = std::clamp(startVolume, 0.0f, 1.0f);
    SetVolume(newVolume, seconds);
}

float Audio::Played() const {
    const SoundClip* clip = source.Clip();
    return clip && clip->Seconds() > 0.0f ? source.Position() / clip->Seconds() : 0.0f;
}

void Audio::Update(float realSeconds, float globalVolume) {
    isActivated = true;
    const float step = fadeSpeed > 0.0f ? fadeSpeed * realSeconds : 1.0f;
    volume =
        volume < targetVolume ? std::min(volume + step, targetVolume) : std::max(volume - step, targetVolume);
    Mix(volume * globalVolume);
    if (isStopping && volume <= 0.0f) source.Stop();
}

/// Lets it be heard in this frame already. If it waited for the next one, which may come late, as when a page
/// opens, it would lose its beginning.
void Audio::SoundAtOnce(float globalVolume) {
    Mix(targetVolume * globalVolume);
}

void Audio::Set3DDistances(float min, float max) {
    hearing.min3DDistance = min;
    hearing.max3DDistance = max;
}

void Audio::Mix(float gain) {
    float pan = hearing.stereoPan;
    if (const Camera* ear = hearing.sourceTransform ? FindMainCamera() : nullptr) {
        const Vec2 way = hearing.sourceTransform->Position() - ear->GetObject().Position();
        const float distance = std::min(way.Length(), hearing.max3DDistance);
        if (distance > hearing.min3DDistance)
            gain *= Lerp(1.0f, hearing.min3DDistance / distance, hearing.spatialBlend);
        pan = Lerp(pan, way.Normalized().x, hearing.spatialBlend);
    }
    source.SetVolume(hearing.mute ? 0.0f : gain);
    source.SetPitch(hearing.pitch);
    source.SetPan(pan);
}

// ---- All sounds

/// Returns a new place, or else that of a sound that has ended or is the nearest to its end.
Audio& LullenSoundManager::PlaceIn(Bucket& bucket, int maxCount) {
    if (std::ssize(bucket) < std::max(1, maxCount)) return *bucket.emplace_back(std::make_unique<Audio>());
    return **std::ranges::max_element(bucket, {}, [](const auto& audio) {
        constexpr float Ended = 2.0f;
        return audio->IsPlaying() ? audio->Played() : Ended;
    });
}

int LullenSoundManager::PlayAudio(const Request& request) {
    if (!request.clip) {
        LogError("[Lullen Sound Manager] Audio clip == null");
        return -1;
    }
    if (IgnoreDuplicates[static_cast<std::size_t>(request.type)]) {
        if (const Audio* same = FindAudio(request.type, request.number, request.clip)) return same->AudioID;
    }
    if (request.type == AudioType::Music) TellAll(AudioType::Music, &Audio::Stop);
    const float globalVolume = VolumeOf(static_cast<std::size_t>(request.type));
    const bool joinsOthers = request.type == AudioType::Sound && !request.loop;
    if (Audio* const begun = joinsOthers ? FindJustBegun(request.number) : nullptr) {
        begun->FadeTo(std::max(begun->targetVolume, request.volume), 0.0f);
        begun->SoundAtOnce(globalVolume);
        return begun->AudioID;
    }
    Audio& audio = PrepareAudio(request);
    if (joinsOthers) audio.sharedSince = Time().realNow;
    audio.Play();
    if (audio.fadeSeconds <= 0.0f) audio.SoundAtOnce(globalVolume);
    return audio.AudioID;
}

Audio* LullenSoundManager::FindJustBegun(int number) {
    for (const auto& audio : buckets[static_cast<std::size_t>(AudioType::Sound)][number]) {
        const bool hasJustBegun = Time().realNow - audio->sharedSince < TogetherSeconds;
        if (hasJustBegun && audio->IsPlaying() && !audio->isStopping) return audio.get();
    }
    return nullptr;
}

Audio& LullenSoundManager::PrepareAudio(const Request& request) {
    Audio& audio = PlaceIn(buckets[static_cast<std::size_t>(request.type)][request.number], request.maxCount);
    audio.AudioID = ++audioCounter;  // with a new id, its last user can no longer change it
    audio.Persist = request.persist;
    audio.hearing = {};
    audio.hearing.sourceTransform = request.sourceTransform;
    audio.sharedSince = -1.0;
    audio.initTargetVolume = request.volume;
    audio.fadeSeconds = request.type == AudioType::Music ? MusicFadeSeconds : 0.0f;
    audio.source.SetClip(request.clip);
    audio.source.SetLoop(request.loop);
    return audio;
}

Audio* LullenSoundManager::FindAudio(AudioType type, int number, const SoundClip* clip) {
    for (const auto& audio : buckets[static_cast<std::size_t>(type)][number]) {
        if (audio->IsPlaying() && !audio->isStopping && audio->source.Clip() == clip) return audio.get();
    }
    return nullptr;
}

Audio* LullenSoundManager::GetAudio(AudioType type, int number, int id) {
    for (const auto& audio : buckets[static_cast<std::size_t>(type)][number]) {
        if (audio->AudioID == id && audio->IsPlaying()) return audio.get();
    }
    return nullptr;
}

void LullenSoundManager::TellAll(AudioType type, void (Audio::*call)()) {
    for (auto& [number, bucket] : buckets[static_cast<std::size_t>(type)]) {
        for (const auto& audio : bucket)
            (audio.get()->*call)();
    }
}

void LullenSoundManager::StopAll() {
    for (const AudioType type : {AudioType::Music, AudioType::Sound, AudioType::UISound})
        TellAll(type, &Audio::Stop);
}

void LullenSoundManager::PauseAll(AudioType type) {
    TellAll(type, &Audio::Pause);
}

void LullenSoundManager::ResumeAll(AudioType type) {
    TellAll(type, &Audio::Resume);
}

void LullenSoundManager::OnSceneLoaded() {
    for (auto& numbers : buckets) {
        for (auto& [number, bucket] : numbers) {
            std::erase_if(bucket, [](const auto& audio) { return !audio->Persist && audio->isActivated; });
        }
    }
}

void LullenSoundManager::OnFrame() {
    for (std::size_t type = 0; type < buckets.size(); ++type) {
        for (auto& [number, bucket] : buckets[type]) {
            for (const auto& audio : bucket) {
                if (audio->IsPlaying()) audio->Update(Time().realDelta, VolumeOf(type));
            }
        }
    }
}
