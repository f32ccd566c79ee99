#pragma once

#include <AL/al.h>
#include <AL/alc.h>
#include <sndfile.h>

#include <array>
#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/sound/SoundClip.h"

// Only the sources of this folder include this header, so that nothing else depends on the sound library.

/// Music that is decoded while it plays. The game's thread makes and controls it; the device's thread decodes
/// it.
class SoundStream {
public:
    SoundStream(const SoundClip& clip, double position);
    ~SoundStream();
    void Feed();

    const SoundClip& clip;
    ALuint source = 0;
    std::atomic<bool> isLoop = false;
    std::atomic<bool> isPaused = false;
    std::atomic<bool> isOver = false;    // the game has stopped it
    std::atomic<bool> hasEnded = false;  // its last part has been decoded

private:
    bool Fill(ALuint buffer);
    void FillAll();

    double position;
    SNDFILE* file = nullptr;
    std::array<ALuint, 4> buffers{};
    std::vector<short> samples;
};

/// The sound card and the thread that decodes for it, so that no frame ever waits for a sound.
class SoundDevice {
public:
    /// Returns null when there is no usable device.
    static std::unique_ptr<SoundDevice> Open();
    ~SoundDevice();

    /// Returns the decoded clip. The first call returns 0 and has it decoded; ask again in a later frame.
    ALuint BufferOf(const SoundClip& clip);
    void Add(std::shared_ptr<SoundStream> stream);
    /// Returns 0 when all sources are busy.
    ALuint TakeSource();
    void ReturnSource(ALuint source) { freeSources.push_back(source); }
    void Suspend(bool suspended);

private:
    SoundDevice(ALCdevice* device, ALCcontext* context);
    void Run();
    static void Decode(const SoundClip& clip);

    ALCdevice* device;
    ALCcontext* context;
    std::vector<ALuint> sources;
    std::vector<ALuint> freeSources;
    std::vector<const SoundClip*> decoded;

    std::mutex mutex;
    std::condition_variable wake;
    std::vector<const SoundClip*> toDecode;
    std::vector<std::shared_ptr<SoundStream>> streams;
    bool hasNews = false;
    bool isEnding = false;
    std::thread thread;  // comes last, so that it starts when everything else is made
};
