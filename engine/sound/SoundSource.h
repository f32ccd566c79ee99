#pragma once

#include <memory>

class SoundClip;
class SoundVoice;

/// Plays one clip at a time. There may be any number of sources: those beyond what the device can mix go on
/// unheard. State and position follow the frames' real time, whatever the device does, also without a sound
/// card. Destroying the source ends its sound.
class SoundSource {
public:
    SoundSource();
    ~SoundSource();
    SoundSource(const SoundSource&) = delete;
    SoundSource& operator=(const SoundSource&) = delete;

    /// Stops what plays and takes another clip.
    void SetClip(const SoundClip* newClip);
    const SoundClip* Clip() const { return clip; }

    /// Starts from the beginning, also when it plays already.
    void Play();
    void Pause();
    void Resume();
    void Stop();
    /// Returns whether the sound has begun and is neither finished, stopped nor paused.
    bool IsPlaying() const { return hasBegun && !isPaused; }
    bool IsPaused() const { return isPaused; }

    // All of these may be called while it plays.
    void SetLoop(bool loop) { isLoop = loop; }
    /// Sets the volume, 0 to 1, and ends a fade.
    void SetVolume(float newVolume);
    float Volume() const { return volume; }
    /// Changes the volume evenly, over that many real seconds.
    void FadeTo(float newVolume, float realSeconds);
    /// 1 is as recorded; 2 is an octave higher and twice as fast.
    void SetPitch(float newPitch) { pitch = newPitch; }
    /// Places the sound between -1, left, and 1, right. A stereo clip keeps its own sides.
    void SetPan(float newPan);
    float Pan() const { return pan; }
    /// Seconds from the beginning of the clip.
    void SetPosition(float seconds);
    float Position() const { return static_cast<float>(position); }

private:
    friend void UpdateSound(float realSeconds);
    friend void CloseSound();
    void Advance(float realSeconds);
    void Sound();

    const SoundClip* clip = nullptr;
    std::unique_ptr<SoundVoice> voice;  // null while it isn't heard
    double position = 0.0;
    float volume = 1.0f;
    float fadeTarget = 1.0f;
    float fadeSeconds = 0.0f;  // seconds left of the fade
    float pitch = 1.0f;
    float pan = 0.0f;
    bool isLoop = false;
    bool hasBegun = false;
    bool isPaused = false;
    bool isNew = false;  // whether it has begun since the last update
};

/// Opens the sound device. Without one, or without this call, everything works unheard.
void OpenSound();
void CloseSound();
/// Called by the frame loop. Moves fades and positions on, and ends what has played to its end.
void UpdateSound(float realSeconds);
/// Silences everything while the program is in the background.
void SuspendSound(bool suspended);
