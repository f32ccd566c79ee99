#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/sound/SoundSource.h"

/// Lists all sounds and pieces of music; a tap plays one.
class GallerySounds final : public Component {
public:
    void OnCreate() override;

private:
    struct Entry {
        std::string name;
        std::string feel;
        std::vector<std::string> files;
    };

    void ReadEntries();
    void ShowList();
    void Fill(Object& row, const Entry& entry);
    void Play(const Entry& entry);

    std::vector<Entry> entries;
    SoundSource source;
    std::size_t plays = 0;
};
