#pragma once

#include <array>
#include <map>
#include <memory>
#include <vector>

#include "core/SingletonComponent.h"
#include "engine/sound/SoundSource.h"

enum class AudioType { Music, Sound, UISound, Count };

/// A sound that plays, or has ended and waits to be used again.
class Audio {
public:
    int AudioID = -1;
    bool Persist = false;  // it goes on when the scene changes

    /// How the sound is heard. It may be changed while the sound plays; each request begins with the
    /// defaults.
    struct Hearing {
        bool mute = false;
        float pitch = 1.0f;
        float stereoPan = 0.0f;
        Ref<Object> sourceTransform;   // the object that it comes from; null: it comes from everywhere
        float spatialBlend = 1.0f;     // how much that object's place counts, 0 to 1
        float min3DDistance = 1.0f;    // distance from the camera: full volume up to here, half at twice this
        float max3DDistance = 500.0f;  // beyond this distance it gets no quieter
    };
    Hearing hearing;
    void Set3DDistances(float min, float max);

    /// Starts from the beginning, at the volume of the request.
    void Play();
    /// Stops the sound, after fading it out when it has a fade.
    void Stop();
    void Pause() { source.Pause(); }
    void Resume() { source.Resume(); }
    /// Changes the volume within the sound's own fade time, or within that many real seconds.
    void SetVolume(float volume);
    void SetVolume(float volume, float seconds);
    void SetVolume(float volume, float seconds, float startVolume);

    float Volume() const { return volume; }
    bool IsPlaying() const { return source.IsPlaying() || source.IsPaused(); }
    /// Returns how much of the sound has been played, 0 to 1.
    float Played() const;
    const SoundSource& Source() const { return source; }

private:
    friend class LullenSoundManager;
    void Update(float realSeconds, float globalVolume);
    void SoundAtOnce(float globalVolume);
    void Mix(float gain);
    void FadeTo(float target, float seconds);

    SoundSource source;
    float volume = 0.0f;  // its own, without the global volumes
    float targetVolume = 0.0f;
    float initTargetVolume = 0.0f;
    float fadeSeconds = 0.0f;
    float fadeSpeed = 0.0f;     // change of the volume a second; 0: at once
    double sharedSince = -1.0;  // real time of its beginning, when others of its number may join it
    bool isStopping = false;
    bool isActivated = false;  // updated since it began
};

/// Holds all sounds that play. It limits how many of each number play at once, fades them, and has a volume
/// for each type. Features play sounds through `SoundManager`.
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
    /// Plays a sound and returns its id. When too many of that number play, it replaces one that has ended,
    /// or else the one that is nearest to its end. Music fades out all other music.
    /// Battle sounds of one number that begin within 50 ms are one, as loud as the loudest of them: a crowd
    /// would drown everything else. Only loops, whose owners change and stop them, are never shared.
    int PlayAudio(const Request& request);
    /// Does the same, but the sound is silent until its `Play` is called. Until then, the next request may
    /// replace it.
    Audio& PrepareAudio(const Request& request);
    /// Returns the sound that plays this recording and isn't fading out; null when there is none.
    Audio* FindAudio(AudioType type, int number, const SoundClip* clip);
    /// Returns null when the sound has ended or was replaced.
    Audio* GetAudio(AudioType type, int number, int id);
    void StopAll();
    void PauseAll(AudioType type);
    void ResumeAll(AudioType type);
    /// Ends everything that played in the old scene, except for persistent sounds.
    void OnSceneLoaded();

    void OnFrame() override;

    static inline float GlobalVolume = 1.0f;
    static inline std::array<float, static_cast<std::size_t>(AudioType::Count)> GlobalVolumes = {1.0f, 1.0f,
                                                                                                 1.0f};
    /// For each type: whether a request for a recording that plays already returns that one instead of a
    /// second one.
    static inline std::array<bool, static_cast<std::size_t>(AudioType::Count)> IgnoreDuplicates = {};

private:
    using Bucket =
        std::vector<std::unique_ptr<Audio>>;  // all sounds of one number; ended ones are used again
    static Audio& PlaceIn(Bucket& bucket, int maxCount);
    Audio* FindJustBegun(int number);
    void TellAll(AudioType type, void (Audio::*call)());

    std::array<std::map<int, Bucket>, static_cast<std::size_t>(AudioType::Count)> buckets;
    int audioCounter = 0;
};
