#include "core/sound/SoundContainer.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/sound/SoundClip.h"

const SoundClip* AudioItem::GetAudio(int index) const {
    if (audios.empty()) return nullptr;
    if (index < 0 || index >= static_cast<int>(audios.size())) {
        LogError("下标异常,检查音效Item个数,已返回默认音效 " + name);
        index = 0;
    }
    return FindSoundClip("sounds/" + audios[static_cast<std::size_t>(index)]);
}

const SoundClip* AudioItem::GetRandomAudio() const {
    return GetAudio(GameRandom().Range(0, static_cast<int>(audios.size())));
}

const SoundContainer& SoundContainer::Game() {
    static const SoundContainer sounds = Read("sounds/sounds.json");
    return sounds;
}

SoundContainer SoundContainer::Read(const std::string& address) {
    SoundContainer container;
    try {
        container.audioList = FromJson<std::vector<AudioItem>>(LoadText(address));
    } catch (const std::exception& problem) {
        LogError(address + ": " + problem.what());
    }
    return container;
}

const AudioItem* SoundContainer::GetItem(int number) const {
    const auto found = std::find_if(audioList.begin(), audioList.end(),
                                    [number](const AudioItem& item) { return item.number == number; });
    if (found != audioList.end()) return &*found;
    LogError("未找到对应音效 " + std::to_string(number));
    return nullptr;
}

void SoundContainer::SetAllMaxCount(int num) {
    for (AudioItem& item : audioList)
        item.maxSoundCount = num;
}
