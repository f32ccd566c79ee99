#include "engine/sound/SoundVoice.h"

#include <cmath>

std::unique_ptr<SoundVoice> SoundVoice::Begin(SoundDevice& device, const SoundClip& clip, double position,
                                              const SoundSettings& settings) {
    if (clip.IsMusic()) {
        const auto stream = std::make_shared<SoundStream>(clip, position);
        std::unique_ptr<SoundVoice> voice(new SoundVoice(device, stream->source));
        voice->stream = stream;
        voice->Set(settings);
        device.Add(stream);
        return voice;
    }
    const ALuint buffer = device.BufferOf(clip);
    const ALuint source = buffer ? device.TakeSource() : 0;
    if (!source) return nullptr;
    std::unique_ptr<SoundVoice> voice(new SoundVoice(device, source));
    alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcef(source, AL_SEC_OFFSET, static_cast<float>(position));
    voice->Set(settings);
    alSourcePlay(source);
    return voice;
}

SoundVoice::~SoundVoice() {
    if (stream) stream->isOver = true;  // set before it stops, or the device's thread would start it again
    alSourceStop(source);
    if (stream) return;
    alSourcei(source, AL_BUFFER, 0);
    device.ReturnSource(source);
}

void SoundVoice::Set(const SoundSettings& newSettings) {
    if (settings == newSettings) return;
    settings = newSettings;
    alSourcef(source, AL_GAIN, settings.volume);
    alSourcef(source, AL_PITCH, settings.pitch);
    // The sound moves on a half circle in front of the listener, so that it is equally loud everywhere.
    const float ahead = settings.pan == 0.0f ? 0.0f : std::sqrt(1.0f - settings.pan * settings.pan);
    alSource3f(source, AL_POSITION, settings.pan, 0.0f, -ahead);
    if (stream) {
        stream->isLoop = settings.isLoop;
    } else {
        alSourcei(source, AL_LOOPING, settings.isLoop);
    }
}

void SoundVoice::Pause() {
    if (stream) stream->isPaused = true;
    alSourcePause(source);
}

void SoundVoice::Resume() {
    if (stream) stream->isPaused = false;
    alSourcePlay(source);
}

bool SoundVoice::HasEnded() const {
    ALint state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED && (!stream || stream->hasEnded);
}
