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

bool Audio::SpeaksForOthers() const {
    return spokenSince >= 0.0 && Time().realNow - spokenSince < TogetherSeconds && IsPlaying() && !isStopping;
}

// ---- All sounds

Audio& LullenSoundManager::PlaceIn(Bucket& bucket, const Request& request) {
    const auto isTooMuch = [&] {
        const auto heard = std::ranges::count_if(bucket, [](const auto& audio) { return audio->IsHeard(); });
        return !request.isMute && heard >= request.maxCount;
    };
    if (isTooMuch()) EndOneThatRingsOut(bucket);
    const auto counted = std::ranges::count_if(bucket, [](const auto& audio) { return audio->isCounted; });
    if (counted < std::max(1, request.maxCount)) return FreePlace(bucket);
    Audio* replaced = nullptr;  // one that has ended, or else the one that is nearest to its end
    for (const auto& audio : bucket) {
        if (!audio->isCounted) continue;
        if (!audio->IsPlaying()) return *audio;
        if (!replaced || audio->Played() > replaced->Played()) replaced = audio.get();
    }
    const bool ringsOut = replaced->spokenSince >= 0.0 && replaced->IsHeard() && !isTooMuch();
    if (!ringsOut) return *replaced;
    replaced->isCounted = false;
    return FreePlace(bucket);
}

/// Returns a sound that has rung out, or a new one.
Audio& LullenSoundManager::FreePlace(Bucket& bucket) {
    for (const auto& audio : bucket) {
        if (!audio->isCounted && !audio->IsPlaying()) return *audio;
    }
    return *bucket.emplace_back(std::make_unique<Audio>());
}

void LullenSoundManager::EndOneThatRingsOut(Bucket& bucket) {
    Audio* oldest = nullptr;
    for (const auto& audio : bucket) {
        if (audio->isCounted || !audio->IsHeard()) continue;
        if (!oldest || audio->Played() > oldest->Played()) oldest = audio.get();
    }
    if (oldest) oldest->source.Stop();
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
    Audio& audio =
        request.type == AudioType::Sound && !request.loop ? JoinOthers(request) : PrepareAudio(request);
    audio.Play();
    if (audio.fadeSeconds <= 0.0f) audio.SoundAtOnce(VolumeOf(static_cast<std::size_t>(request.type)));
    return audio.AudioID;
}

/// Prepares the sound. It stays unheard when another one of its number has just begun and speaks for it.
Audio& LullenSoundManager::JoinOthers(Request request) {
    for (const auto& audio : buckets[static_cast<std::size_t>(request.type)][request.number]) {
        if (!audio->SpeaksForOthers()) continue;
        audio->FadeTo(std::max(audio->targetVolume, request.volume), 0.0f);
        audio->SoundAtOnce(VolumeOf(static_cast<std::size_t>(request.type)));
        request.isMute = true;
    }
    Audio& audio = PrepareAudio(request);
    if (!request.isMute) audio.spokenSince = Time().realNow;
    return audio;
}

Audio& LullenSoundManager::PrepareAudio(const Request& request) {
    Audio& audio = PlaceIn(buckets[static_cast<std::size_t>(request.type)][request.number], request);
    audio.AudioID = ++audioCounter;  // with a new id, its last user can no longer change it
    audio.Persist = request.persist;
    audio.hearing = {};
    audio.hearing.mute = request.isMute;
    audio.hearing.sourceTransform = request.sourceTransform;
    audio.spokenSince = -1.0;
    audio.isCounted = true;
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
        if (audio->AudioID == id && audio->isCounted && audio->IsPlaying()) return audio.get();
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
