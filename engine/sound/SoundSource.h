#pragma once

#include <memory>

class SoundClip;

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
    void SetClip(const SoundClip* clip);
    const SoundClip* Clip() const;

    /// From the beginning, also when it plays already.
    void Play();
    void Pause();
    void Resume();
    void Stop();
    /// Neither finished nor stopped nor paused.
    bool IsPlaying() const;
    bool IsPaused() const;

    // All of these may change while it plays.
    void SetLoop(bool loop);
    /// 0 to 1. Ends a fade.
    void SetVolume(float volume);
    float Volume() const;
    /// Reaches the volume after that many real seconds.
    void FadeTo(float volume, float realSeconds);
    /// 1 is as recorded, 2 an octave higher and twice as fast.
    void SetPitch(float pitch);
    float Pitch() const;
    /// Seconds from the beginning of the clip.
    void SetPosition(float seconds);
    float Position() const;

private:
    friend class SoundMix;
    struct State;
    std::unique_ptr<State> state;
};

/// Opens the device, or a silent one with a line in the log. Without this call everything works unheard.
void OpenSound();
void CloseSound();
/// For the frame loop: fades, ends and streams.
void UpdateSound(float realSeconds);
/// While the program is in the background.
void SuspendSound(bool suspended);
