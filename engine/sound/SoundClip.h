#pragma once

#include <atomic>
#include <cstdint>
#include <string>
#include <string_view>

/// A sound file of the content. Short ones are decoded once and kept; music is decoded while it plays.
class SoundClip {
public:
    /// Reads only the file's head. Throws std::runtime_error when the file is missing or broken.
    explicit SoundClip(std::string_view address);

    const std::string& Address() const { return address; }
    float Seconds() const { return static_cast<float>(frames) / static_cast<float>(rate); }
    bool IsMusic() const;

private:
    friend class SoundDevice;
    friend class SoundStream;
    friend class SoundVoice;

    std::string address;
    std::string path;
    int channels = 0;
    int rate = 0;
    std::int64_t frames = 0;
    mutable std::atomic<unsigned> buffer = 0;  // of the device; 0 until the clip is decoded
    mutable bool isRequested = false;
};

/// Returns the clip at an address ("sounds/ogg/sfx/001_dart.ogg"), which lives as long as the program.
/// Returns null, with an error in the log, when it is missing or broken.
const SoundClip* FindSoundClip(std::string_view address);
