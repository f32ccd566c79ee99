#include "engine/sound/SoundSource.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/base/Math.h"
#include "engine/sound/SoundVoice.h"

namespace {

/// A sound that had to wait for its clip still begins at the beginning when it is at most this late, in
/// seconds. Later it begins where it would be by now.
constexpr double LatestBeginning = 0.1;

struct SoundMix {
    std::unique_ptr<SoundDevice> device;
    std::vector<SoundSource*> playing;
    std::vector<std::unique_ptr<SoundVoice>> ringing;  // the device still plays their last bit
};

SoundMix& Mix() {
    static SoundMix* mix = new SoundMix;  // never destroyed: sources may be destroyed after the end of main
    return *mix;
}

}  // namespace

SoundSource::SoundSource() = default;
SoundSource::~SoundSource() {
    Stop();
}

void SoundSource::SetClip(const SoundClip* newClip) {
    Stop();
    clip = newClip;
}

void SoundSource::Play() {
    Stop();
    if (!clip) return;
    hasBegun = true;
    isNew = true;
    Mix().playing.push_back(this);
}

void SoundSource::Stop() {
    voice.reset();
    position = 0.0;
    isPaused = false;
    if (hasBegun) std::erase(Mix().playing, this);
    hasBegun = false;
}

void SoundSource::Pause() {
    if (!IsPlaying()) return;
    isPaused = true;
    if (voice) voice->Pause();
}

void SoundSource::Resume() {
    if (!isPaused) return;
    isPaused = false;
    if (voice) voice->Resume();
}

void SoundSource::SetVolume(float newVolume) {
    FadeTo(newVolume, 0.0f);
}

void SoundSource::FadeTo(float newVolume, float realSeconds) {
    fadeTarget = Clamp01(newVolume);
    fadeSeconds = realSeconds;
    if (realSeconds <= 0.0f) volume = fadeTarget;
}

void SoundSource::SetPan(float newPan) {
    pan = std::clamp(newPan, -1.0f, 1.0f);
}

void SoundSource::SetPosition(float seconds) {
    position = clip ? std::clamp(seconds, 0.0f, clip->Seconds()) : 0.0f;
    voice.reset();  // the next update begins a new one there
}

void SoundSource::Advance(float realSeconds) {
    if (fadeSeconds > 0.0f) {
        volume = Lerp(volume, fadeTarget, std::min(realSeconds / fadeSeconds, 1.0f));
        fadeSeconds -= realSeconds;
    }
    if (!std::exchange(isNew, false)) position += static_cast<double>(realSeconds) * pitch;
    if (position < clip->Seconds()) return;
    if (isLoop) {
        position = std::fmod(position, clip->Seconds());
        return;
    }
    if (voice) Mix().ringing.push_back(std::move(voice));
    Stop();
}

void SoundSource::Sound() {
    const bool isHeard = volume > 0.0f && !isPaused && Mix().device;
    if (voice && volume <= 0.0f) voice.reset();
    if (isHeard && !voice) {
        const double from = position < LatestBeginning ? 0.0 : position;
        voice = SoundVoice::Begin(*Mix().device, *clip, from, {volume, pitch, isLoop, pan});
    }
    if (voice) voice->Set({volume, pitch, isLoop, pan});
}

void OpenSound() {
    if (!Mix().device) Mix().device = SoundDevice::Open();
}

void CloseSound() {
    for (SoundSource* source : Mix().playing)
        source->voice.reset();
    Mix().ringing.clear();
    Mix().device.reset();
}

void UpdateSound(float realSeconds) {
    SoundMix& mix = Mix();
    // Walks backwards, because a sound that ends removes itself from the list.
    for (std::size_t i = mix.playing.size(); i-- > 0;) {
        SoundSource& source = *mix.playing[i];
        if (!source.isPaused) source.Advance(realSeconds);
    }
    for (SoundSource* source : mix.playing)
        source->Sound();
    std::erase_if(mix.ringing, [](const auto& voice) { return voice->HasEnded(); });
}

void SuspendSound(bool suspended) {
    if (Mix().device) Mix().device->Suspend(suspended);
}
