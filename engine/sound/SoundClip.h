#pragma once

#include <string>
#include <string_view>

/// A sound file. Short ones are decoded once and kept; music is decoded while it plays.
class SoundClip {
public:
    virtual ~SoundClip() = default;

    const std::string& Address() const { return address; }
    float Seconds() const { return seconds; }

protected:
    std::string address;
    float seconds = 0.0f;
};

/// The clip at an address of the content ("sounds/explosion"); lives as long as the program. None, with an
/// error in the log, when it is missing or broken.
const SoundClip* FindSoundClip(std::string_view address);
