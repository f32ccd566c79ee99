#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

class SoundClip;

/// One sound of the game with its recordings.
struct AudioItem {
    int number = 0;         // its place in the table
    std::string name;       // as in SoundDefine
    int maxSoundCount = 2;  // most at once
    float gain = 1.0f;
    std::vector<std::string> audios;  // addresses

    /// The first one for an index outside of the list; none when it has no recording.
    const SoundClip* GetAudio(int index) const;
    const SoundClip* GetRandomAudio() const;
};
template <class Visitor>
void Describe(Visitor& visitor, AudioItem& item) {
    visitor("number", item.number);
    visitor("name", item.name);
    visitor("max", item.maxSoundCount);
    visitor("gain", item.gain);
    visitor("files", item.audios);
}

/// The sound table, content/sounds/sounds.json.
class SoundContainer {
public:
    /// The game's own, read on first use.
    static const SoundContainer& Game();
    static SoundContainer Read(const std::string& address);

    /// None, after an error in the log, for a number without a sound.
    const AudioItem* GetItem(int number) const;
    void SetAllMaxCount(int num);

    std::vector<AudioItem> audioList;
};
