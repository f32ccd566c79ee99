#pragma once

#include <memory>

#include "engine/sound/SoundDevice.h"

struct SoundSettings {
    float volume = 1.0f;
    float pitch = 1.0f;
    bool isLoop = false;
    float pan = 0.0f;

    bool operator==(const SoundSettings&) const = default;
};

/// What the device plays for one `SoundSource`.
class SoundVoice {
public:
    /// None when all voices are busy, or the clip is not decoded yet: ask again in the next frame.
    static std::unique_ptr<SoundVoice> Begin(SoundDevice& device, const SoundClip& clip, double position,
                                             const SoundSettings& settings);
    ~SoundVoice();
    SoundVoice(const SoundVoice&) = delete;

    void Set(const SoundSettings& newSettings);
    void Pause();
    void Resume();
    /// The device comes to the end of a clip a little later than the game.
    bool HasEnded() const;

private:
    SoundVoice(SoundDevice& device, ALuint source) : device(device), source(source) {}

    SoundDevice& device;
    ALuint source;
    std::shared_ptr<SoundStream> stream;  // for music, which brings its own source
    SoundSettings settings{.volume = -1.0f};
};
