#pragma once

#include "core/Singleton.h"
#include "core/sound/SoundDefine.h"
#include "engine/base/Math.h"

class SoundClip;
class SoundContainer;
enum class AudioType;
struct AudioItem;

/// Plays the game's sounds by their numbers (`SoundDefine`). `index` chooses among the recordings of one
/// sound. What plays answers with an id, by which it can be changed and stopped; -1 when there is nothing to
/// play.
class SoundManager final : public Singleton<SoundManager> {
public:
    /// Once in every scene, before its first sound.
    void Init(const SoundContainer& sounds);
    bool IsInit() const { return isInit; }

    /// Loops, and fades out what played before; the music that plays already goes on.
    void PlayBGM(int name, int index = 0, float volume = 0.65f, bool persist = false);
    void PauseBGM();

    /// A sound of the battlefield: the volume follows from its distance to the camera now.
    int PlaySound(Vec2 position, int name, int index = 0, bool loop = false, float volumeRatio = 1.0f);
    int PlaySound(int name, int index = 0, float volume = 1.0f, bool loop = false);
    int PlayRandomSound(Vec2 position, int name, bool loop = false);
    /// Any recording of `name`, counted, changed and stopped as the sound `countedAs`.
    int PlayRandomSound(int name, int countedAs, float volume, bool loop);
    int PlayUISound(int name, int index = 0, float volume = 1.0f);

    void SetAudioVolume(int id, Vec2 position, int name);
    void SetAudioVolume(int id, float volume, int name);
    void StopSound(int id, int name);
    void StopUISound(int id, int name);
    void StopAll();

    void SetGloabVolume(float volume);
    void SetBGMVolume(float volume);
    void SetSoundVolume(float volume);

    /// By the distance from the camera.
    static float CalcVolume(Vec2 position);
    /// Full up to 4.45 units, 0.2 from 5.69 on.
    static float VolumeAt(float distance);

private:
    int Play(AudioType type, int name, const SoundClip* (*choose)(const AudioItem&, int), int index,
             float volume, bool loop, bool persist);

    const SoundContainer* soundContainer = nullptr;
    int BGMIndex = -1;
    int BGMsoundDefineIdx = 0;
    int BGMName = 0;
    bool isInit = false;
};
