#pragma once

#include <array>
#include <map>
#include <memory>
#include <vector>

#include "core/SingletonComponent.h"
#include "engine/sound/SoundSource.h"

enum class AudioType { Music, Sound, UISound, Count };

/// One sound that plays, or has played and waits to be used again.
class Audio {
public:
    int AudioID = -1;
    bool Persist = false;  // goes on when the scene changes

    /// How it is heard. May change while it plays; each request begins with the defaults.
    struct Hearing {
        bool mute = false;
        float pitch = 1.0f;
        float stereoPan = 0.0f;
        Ref<Object> sourceTransform;   // where it comes from; none: from everywhere
        float spatialBlend = 1.0f;     // how much that place counts
        float min3DDistance = 1.0f;    // from the camera: full up to here, half at twice this
        float max3DDistance = 500.0f;  // beyond this it grows no softer
    };
    Hearing hearing;
    void Set3DDistances(float min, float max);

    /// From its beginning, at the volume that was asked for.
    void Play();
    /// Fades out first, when it has a fade.
    void Stop();
    void Pause() { source.Pause(); }
    void Resume() { source.Resume(); }
    /// Within the time of its own fades, or within that many real seconds.
    void SetVolume(float volume);
    void SetVolume(float volume, float seconds);
    void SetVolume(float volume, float seconds, float startVolume);

    float Volume() const { return volume; }
    bool IsPlaying() const { return source.IsPlaying() || source.IsPaused(); }
    /// How much of its clip has been heard, 0 to 1.
    float Played() const;
    const SoundSource& Source() const { return source; }

private:
    friend class LullenSoundManager;
    void Update(float realSeconds, float globalVolume);
    void Mix(float gain);
    void FadeTo(float target, float seconds);

    SoundSource source;
    float volume = 0.0f;  // its own, before the global factors
    float targetVolume = 0.0f;
    float initTargetVolume = 0.0f;
    float fadeSeconds = 0.0f;
    float fadeSpeed = 0.0f;  // change of the volume a second; 0: at once
    bool isStopping = false;
    bool isActivated = false;  // has been updated since it began
};

/// Holds all sounds that play: at most so many of each number at once, with fades, and volumes for each kind.
/// Features play sounds through `SoundManager`.
class LullenSoundManager final : public SingletonComponent<LullenSoundManager> {
public:
    struct Request {
        AudioType type = AudioType::Sound;
        int number = 0;
        int maxCount = 2;
        const SoundClip* clip = nullptr;
        float volume = 1.0f;
        bool loop = false;
        bool persist = false;
        Object* sourceTransform = nullptr;
    };
    /// Beyond its limit, a sound takes the place of one that has ended, else of the one nearest to its end.
    /// Music fades out all other music.
    int PlayAudio(const Request& request);
    /// Takes its place in the same way, but is silent until its `Play`; the next request may take the place
    /// again.
    Audio& PrepareAudio(const Request& request);
    /// The one that plays this recording; none when it is fading out.
    Audio* FindAudio(AudioType type, int number, const SoundClip* clip);
    /// None when it gave its place to another one.
    Audio* GetAudio(AudioType type, int number, int id);
    void StopAll();
    void PauseAll(AudioType type);
    void ResumeAll(AudioType type);
    /// Everything that played before ends, but what persists.
    void OnSceneLoaded();

    void OnFrame() override;

    static inline float GlobalVolume = 1.0f;
    static inline std::array<float, static_cast<std::size_t>(AudioType::Count)> GlobalVolumes = {1.0f, 1.0f,
                                                                                                 1.0f};
    /// By kind: asking for a recording that plays already answers with that one.
    static inline std::array<bool, static_cast<std::size_t>(AudioType::Count)> IgnoreDuplicates = {};

private:
    using Bucket =
        std::vector<std::unique_ptr<Audio>>;  // all of one number; those that have ended stay for reuse
    static Audio& PlaceIn(Bucket& bucket, int maxCount);
    void TellAll(AudioType type, void (Audio::*call)());

    std::array<std::map<int, Bucket>, static_cast<std::size_t>(AudioType::Count)> buckets;
    int audioCounter = 0;
};
