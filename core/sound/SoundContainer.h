#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

class SoundClip;

/// A sound of the game, with its recordings.
struct AudioItem {
    int number = 0;         // its place in the table
    std::string name;       // as in SoundDefine
    int maxSoundCount = 2;  // how many may play at once
    float gain = 1.0f;
    std::vector<std::string> audios;  // their addresses

    /// Returns the recording at `index`, or the first one when the index is out of range. Null when there are
    /// none.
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

/// The sound table: content/sounds/sounds.json.
class SoundContainer {
public:
    /// Returns the game's own table, which is read on first use.
    static const SoundContainer& Game();
    static SoundContainer Read(const std::string& address);

    /// Returns null, with an error in the log, when no sound has this number.
    const AudioItem* GetItem(int number) const;
    void SetAllMaxCount(int num);

    std::vector<AudioItem> audioList;
};
