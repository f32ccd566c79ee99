#pragma once

#include <memory>

class SoundClip;
class SoundVoice;

/// Plays one clip at a time. There may be any number: those beyond what the device can mix go on unheard.
/// State and position follow the frames' real time, whatever the device does, also without a sound card.
/// Destroying it ends the sound.
class SoundSource {
public:
    SoundSource();
    ~SoundSource();
    SoundSource(const SoundSource&) = delete;
    SoundSource& operator=(const SoundSource&) = delete;

    /// Ends what plays.
    void SetClip(const SoundClip* newClip);
    const SoundClip* Clip() const { return clip; }

    /// From the beginning, also when it plays already.
    void Play();
    void Pause();
    void Resume();
    void Stop();
    /// Neither finished nor stopped nor paused.
    bool IsPlaying() const { return hasBegun && !isPaused; }
    bool IsPaused() const { return isPaused; }

    // All of these may change while it plays.
    void SetLoop(bool loop) { isLoop = loop; }
    /// 0 to 1. Ends a fade.
    void SetVolume(float newVolume);
    float Volume() const { return volume; }
    /// Reaches the volume after that many real seconds.
    void FadeTo(float newVolume, float realSeconds);
    /// 1 is as recorded, 2 an octave higher and twice as fast.
    void SetPitch(float newPitch) { pitch = newPitch; }
    float Pitch() const { return pitch; }
    /// From -1, left, to 1, right. A stereo clip keeps its own sides.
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
    std::unique_ptr<SoundVoice> voice;  // none while it is not to be heard
    double position = 0.0;
    float volume = 1.0f;
    float fadeTarget = 1.0f;
    float fadeSeconds = 0.0f;  // what is left of the fade
    float pitch = 1.0f;
    float pan = 0.0f;
    bool isLoop = false;
    bool hasBegun = false;
    bool isPaused = false;
    bool isNew = false;  // since the last update
};

/// Opens the device. Without one, or without this call, everything works unheard.
void OpenSound();
void CloseSound();
/// For the frame loop: fades, positions, ends.
void UpdateSound(float realSeconds);
/// While the program is in the background.
void SuspendSound(bool suspended);
