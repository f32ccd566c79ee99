#pragma once

#include "core/sound/SoundDefine.h"
#include "engine/base/Math.h"
#include "engine/base/Singleton.h"

class SoundClip;
class SoundContainer;
enum class AudioType;
struct AudioItem;

/// Plays the game's sounds by their numbers (`SoundDefine`). `index` chooses one of the sound's recordings.
/// These functions return an id, by which the sound can be changed and stopped, or -1 when there is nothing
/// to play.
class SoundManager final : public Singleton<SoundManager> {
public:
    /// Call this once in every scene, before its first sound.
    void Init(const SoundContainer& sounds);
    bool IsInit() const { return isInit; }

    /// Plays music in a loop, and fades out the music before. If the same music plays already, it just goes
    /// on.
    void PlayBGM(int name, int index = 0, float volume = 0.65f, bool persist = false);
    void PauseBGM();

    /// Plays a sound of the battlefield. Its volume follows from the distance to the camera at this moment.
    int PlaySound(Vec2 position, int name, int index = 0, bool loop = false, float volumeRatio = 1.0f);
    int PlaySound(int name, int index = 0, float volume = 1.0f, bool loop = false);
    int PlayRandomSound(Vec2 position, int name, bool loop = false);
    /// Plays any recording of `name`. The sound is counted, changed and stopped as if it were `countedAs`.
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

    /// Returns the volume of a sound at that place, by its distance from the camera.
    static float CalcVolume(Vec2 position);
    /// Returns 1 up to a distance of 4.45 units, and 0.2 from 5.69 on.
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
