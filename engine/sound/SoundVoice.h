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

/// The part of a `SoundSource` that is heard: one source of the device.
class SoundVoice {
public:
    /// Returns null when all sources of the device are busy, or the clip isn't decoded yet. Ask again in the
    /// next frame.
    static std::unique_ptr<SoundVoice> Begin(SoundDevice& device, const SoundClip& clip, double position,
                                             const SoundSettings& settings);
    ~SoundVoice();
    SoundVoice(const SoundVoice&) = delete;

    void Set(const SoundSettings& newSettings);
    void Pause();
    void Resume();
    /// Returns whether the device has played to the end, which is a little later than the game's own
    /// reckoning.
    bool HasEnded() const;

private:
    SoundVoice(SoundDevice& device, ALuint source) : device(device), source(source) {}

    SoundDevice& device;
    ALuint source;
    std::shared_ptr<SoundStream> stream;  // null unless it is music, which has a device source of its own
    SoundSettings settings{.volume = -1.0f};
};
