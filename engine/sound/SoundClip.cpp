/*
 * Reads the length and format of sound files and keeps one SoundClip for each address. The
 * constructor throws on a file that can't be used, and FindSoundClip turns that into a log entry
 * and null.
 */
#include "engine/sound/SoundClip.h"

#include <sndfile.h>

#include <map>
#include <memory>
#include <stdexcept>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"

namespace {
constexpr float ShortestMusic = 10.0f;  // seconds
}

SoundClip::SoundClip(std::string_view address) : address(address), path(AssetPath(address)) {
    SF_INFO info{};
    SNDFILE* file = sf_open(path.c_str(), SFM_READ, &info);
    if (!file) throw std::runtime_error(this->address + ": " + sf_strerror(nullptr));
    sf_close(file);
    if (info.frames <= 0 || info.samplerate <= 0 || info.channels < 1 || info.channels > 2) {
        throw std::runtime_error(this->address + ": neither mono nor stereo, or empty");
    }
    channels = info.channels;
    rate = info.samplerate;
    frames = info.frames;
}

bool SoundClip::IsMusic() const {
    // 441000 frames at a rate of 44100 last exactly 10 seconds, which already counts as music.
    return Seconds() >= ShortestMusic;
}

const SoundClip* FindSoundClip(std::string_view address) {
    static std::map<std::string, std::unique_ptr<SoundClip>, std::less<>> clips;
    if (const auto known = clips.find(address); known != clips.end()) return known->second.get();
    // The entry is made before loading, so after a failure its null remains and later calls don't
    // open the file again.
    std::unique_ptr<SoundClip>& clip = clips[std::string(address)];
    try {
        clip = std::make_unique<SoundClip>(address);
    } catch (const std::exception& problem) {
        LogError(problem.what());  // logged once; the clip stays silent from now on
    }
    return clip.get();
}
