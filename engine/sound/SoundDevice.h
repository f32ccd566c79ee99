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

// Where the sound library is at home; only the sources of this folder include this.

/// Music on its way to the device. The game's thread makes and steers it; the device's thread feeds it.
class SoundStream {
public:
    SoundStream(const SoundClip& clip, double position);
    ~SoundStream();
    void Feed();

    const SoundClip& clip;
    ALuint source = 0;
    std::atomic<bool> isLoop = false;
    std::atomic<bool> isPaused = false;
    std::atomic<bool> isOver = false;    // nobody wants to hear it any more
    std::atomic<bool> hasEnded = false;  // its last part has been handed over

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
    /// None when there is no usable device.
    static std::unique_ptr<SoundDevice> Open();
    ~SoundDevice();

    /// The decoded clip; 0, and soon there, when it is asked for the first time.
    ALuint BufferOf(const SoundClip& clip);
    void Add(std::shared_ptr<SoundStream> stream);
    /// 0 when all are busy.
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
    std::thread thread;  // last, so that it finds everything made
};
