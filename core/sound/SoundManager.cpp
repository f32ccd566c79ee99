#include "core/sound/SoundManager.h"

#include <algorithm>

#include "core/sound/LullenSoundManager.h"
#include "core/sound/SoundContainer.h"
#include "data/save/PlayerData.h"
#include "engine/draw/Camera.h"

void SoundManager::Init(const SoundContainer& sounds) {
    soundContainer = &sounds;
    BGMName = 0;  // so that each scene starts its music again
    if (isInit) return;
    isInit = true;
    PlayerData::Instance().Init();
    SetBGMVolume(PlayerData::Instance().data.isMusicOn ? 1.0f : 0.0f);
    SetSoundVolume(PlayerData::Instance().data.isSoundOn ? 1.0f : 0.0f);
}

int SoundManager::Play(AudioType type, int name, const SoundClip* (*choose)(const AudioItem&, int), int index,
                       float volume, bool loop, bool persist) {
    const AudioItem* item = soundContainer ? soundContainer->GetItem(name) : nullptr;
    if (!item) return -1;
    return LullenSoundManager::Instance().PlayAudio(
        {type, name, item->maxSoundCount, choose(*item, index), volume * item->gain, loop, persist});
}

namespace {
const SoundClip* ByIndex(const AudioItem& item, int index) {
    return item.GetAudio(index);
}
const SoundClip* AnyOf(const AudioItem& item, int) {
    return item.GetRandomAudio();
}
}  // namespace

void SoundManager::PlayBGM(int name, int index, float volume, bool persist) {
    if (name == BGMName) return;
    const int id = Play(AudioType::Music, name, ByIndex, index, volume, true, persist);
    if (id == -1) return;
    BGMName = BGMsoundDefineIdx = name;
    BGMIndex = id;
}

void SoundManager::PauseBGM() {
    if (Audio* music =
            LullenSoundManager::Instance().GetAudio(AudioType::Music, BGMsoundDefineIdx, BGMIndex)) {
        music->Pause();
    }
}

int SoundManager::PlaySound(Vec2 position, int name, int index, bool loop, float volumeRatio) {
    return PlaySound(name, index, CalcVolume(position) * volumeRatio, loop);
}
int SoundManager::PlaySound(int name, int index, float volume, bool loop) {
    return Play(AudioType::Sound, name, ByIndex, index, volume, loop, false);
}
int SoundManager::PlayRandomSound(Vec2 position, int name, bool loop) {
    return Play(AudioType::Sound, name, AnyOf, 0, CalcVolume(position), loop, false);
}
int SoundManager::PlayRandomSound(int name, int countedAs, float volume, bool loop) {
    const AudioItem* item = soundContainer ? soundContainer->GetItem(name) : nullptr;
    const AudioItem* counted = item ? soundContainer->GetItem(countedAs) : nullptr;
    if (!counted) return -1;
    return LullenSoundManager::Instance().PlayAudio({AudioType::Sound, countedAs, counted->maxSoundCount,
                                                     item->GetRandomAudio(), volume * item->gain, loop,
                                                     false});
}

int SoundManager::PlayUISound(int name, int index, float volume) {
    return Play(AudioType::UISound, name, ByIndex, index, volume, false, false);
}

void SoundManager::SetAudioVolume(int id, Vec2 position, int name) {
    SetAudioVolume(id, CalcVolume(position), name);
}

void SoundManager::SetAudioVolume(int id, float volume, int name) {
    if (Audio* sound = LullenSoundManager::Instance().GetAudio(AudioType::Sound, name, id))
        sound->SetVolume(volume * soundContainer->GetItem(name)->gain);
}
void SoundManager::StopSound(int id, int name) {
    if (Audio* sound = LullenSoundManager::Instance().GetAudio(AudioType::Sound, name, id)) sound->Stop();
}
void SoundManager::StopUISound(int id, int name) {
    if (Audio* sound = LullenSoundManager::Instance().GetAudio(AudioType::UISound, name, id)) sound->Stop();
}
void SoundManager::StopAll() {
    LullenSoundManager::Instance().StopAll();
}

void SoundManager::SetGloabVolume(float volume) {
    LullenSoundManager::GlobalVolume = volume;
}
void SoundManager::SetBGMVolume(float volume) {
    LullenSoundManager::GlobalVolumes[static_cast<std::size_t>(AudioType::Music)] = volume;
}
void SoundManager::SetSoundVolume(float volume) {
    LullenSoundManager::GlobalVolumes[static_cast<std::size_t>(AudioType::Sound)] = volume;
    LullenSoundManager::GlobalVolumes[static_cast<std::size_t>(AudioType::UISound)] = volume;
}

float SoundManager::CalcVolume(Vec2 position) {
    const Camera* camera = FindMainCamera();
    return camera ? VolumeAt(Distance(camera->GetObject().Position(), position)) : 1.0f;
}

float SoundManager::VolumeAt(float distance) {
    constexpr float silenceAt = 6.0f, fadeLength = 1.55f, least = 0.2f;
    return std::clamp((silenceAt - distance) / fadeLength, least, 1.0f);
}
