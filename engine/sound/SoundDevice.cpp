/*
 * Plays sound through OpenAL and decodes files with libsndfile on a thread of its own. The game's
 * thread hands over clips with BufferOf and music with Add, which queue them under `mutex` and
 * wake Run. Run then feeds each stream and decodes at most one clip per round, without holding the
 * lock. Results come back through atomics: the clip's `buffer` and the flags of the stream.
 */
#include "engine/sound/SoundDevice.h"

#include <AL/alext.h>

#include <algorithm>
#include <chrono>
#include <utility>

#include "engine/base/Log.h"

namespace {

constexpr int MostSources = 64;
// A stream has four buffers, so up to one second is queued, while it is fed about every 100
// milliseconds.
constexpr float StreamedSeconds = 0.25f;  // in each buffer of music
constexpr auto FeedingTime = std::chrono::milliseconds(100);

ALenum FormatOf(int channels) {
    return channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16;
}

/// Appends up to `count` frames and returns how many there were. Decoded music may be louder than the loudest
/// sample, which would wrap.
std::int64_t Read(SNDFILE* file, int channels, std::int64_t count, std::vector<short>& samples) {
    std::vector<float> decoded(static_cast<std::size_t>(count * channels));
    const std::int64_t frames = sf_readf_float(file, decoded.data(), count);
    // After a short read, the unread rest of the vector must not be appended as silence.
    decoded.resize(static_cast<std::size_t>(std::max<std::int64_t>(frames, 0) * channels));
    for (const float sample : decoded) {
        // A sample of 1.5 is cut to 1.0 and becomes 32767.
        samples.push_back(static_cast<short>(std::clamp(sample, -1.0f, 1.0f) * 32767.0f));
    }
    return frames;
}

}  // namespace

// ---- Music

SoundStream::SoundStream(const SoundClip& clip, double position) : clip(clip), position(position) {
    alGenSources(1, &source);
}

SoundStream::~SoundStream() {
    alSourceStop(source);
    // Detaches the queued buffers, because OpenAL refuses to delete buffers that a source still
    // uses.
    alSourcei(source, AL_BUFFER, 0);
    alDeleteSources(1, &source);
    // Without a file FillAll made no buffers, so there is nothing more to free.
    if (!file) return;
    alDeleteBuffers(static_cast<ALsizei>(buffers.size()), buffers.data());
    sf_close(file);
}

// The first call opens the file and fills all buffers; later calls refill those that have been
// played.
void SoundStream::Feed() {
    if (file) {
        ALint processed = 0;
        alGetSourcei(source, AL_BUFFERS_PROCESSED, &processed);
        for (; processed > 0; --processed) {
            ALuint buffer = 0;
            alSourceUnqueueBuffers(source, 1, &buffer);
            // At the end of the clip the buffer stays out of the queue, which then runs empty.
            if (Fill(buffer)) alSourceQueueBuffers(source, 1, &buffer);
        }
    } else {
        FillAll();
    }
    ALint state = 0, waiting = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    alGetSourcei(source, AL_BUFFERS_QUEUED, &waiting);
    // The music is at its beginning, or has run dry because the processor was busy elsewhere.
    if (state != AL_PLAYING && waiting > 0 && !isPaused && !isOver) alSourcePlay(source);
}

void SoundStream::FillAll() {
    SF_INFO info{};
    file = sf_open(clip.path.c_str(), SFM_READ, &info);
    if (!file) {  // the file was there a moment ago; the sound stays silent
        hasEnded = true;
        // Makes Run drop the stream, so that it doesn't try to open the file again in each round.
        isOver = true;
        return;
    }
    // The position is in seconds: 2.5 at a rate of 44100 starts at frame 110250.
    sf_seek(file, static_cast<sf_count_t>(position * clip.rate), SEEK_SET);
    alGenBuffers(static_cast<ALsizei>(buffers.size()), buffers.data());
    for (const ALuint buffer : buffers) {
        if (Fill(buffer)) alSourceQueueBuffers(source, 1, &buffer);
    }
}

/// Returns false at the end of the clip.
bool SoundStream::Fill(ALuint buffer) {
    samples.clear();
    // At a rate of 44100 that is 11025 frames. If a looping clip has only 3000 left, the other
    // 8025 come from its beginning, in the same buffer, so that no gap is heard.
    auto missing = static_cast<std::int64_t>(StreamedSeconds * static_cast<float>(clip.rate));
    bool isAtBeginning = false;
    while (missing > 0) {
        const std::int64_t frames = Read(file, clip.channels, missing, samples);
        missing -= frames;
        if (frames > 0) {
            isAtBeginning = false;
            continue;
        }
        // A file that has nothing even at its beginning was emptied while it played.
        if (isAtBeginning || !isLoop || sf_seek(file, 0, SEEK_SET) != 0) break;
        isAtBeginning = true;
    }
    // The last buffer may be shorter than the others and is still played; only one without samples
    // gives false.
    if (missing > 0) hasEnded = true;
    if (samples.empty()) return false;
    alBufferData(buffer, FormatOf(clip.channels), samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(short)), clip.rate);
    return true;
}

// ---- The device

std::unique_ptr<SoundDevice> SoundDevice::Open() {
    ALCdevice* device = alcOpenDevice(nullptr);
    if (!device) {
        Log("No sound device was found: the game plays silently.");
        return nullptr;
    }
    const ALCint wishes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};  // many sounds at once get too loud
    ALCcontext* context = alcCreateContext(device, wishes);
    // The context becomes current for the whole process, so the decoding thread can use it too.
    if (!context || !alcMakeContextCurrent(context)) {
        Log("The sound device does not work: the game plays silently.");
        if (context) alcDestroyContext(context);
        alcCloseDevice(device);
        return nullptr;
    }
    return std::unique_ptr<SoundDevice>(new SoundDevice(device, context));
}

SoundDevice::SoundDevice(ALCdevice* device, ALCcontext* context) : device(device), context(context) {
    // Clears any older error, which would otherwise end the loop below at its first source.
    alGetError();
    for (ALuint source = 0; sources.size() < MostSources; sources.push_back(source)) {
        alGenSources(1, &source);
        // Leaves before the source is added, so a device that offers fewer than 64 just gives
        // fewer.
        if (alGetError() != AL_NO_ERROR) break;
    }
    freeSources = sources;
    thread = std::thread([this] { Run(); });
}

SoundDevice::~SoundDevice() {
    {
        const std::lock_guard lock(mutex);
        // Set under the lock, so that Run can't miss it between testing the condition and falling
        // asleep.
        isEnding = true;
    }
    wake.notify_one();
    // Nothing may be freed before the thread has ended, as it could still be feeding or decoding.
    thread.join();
    streams.clear();
    // Sources go before the clips' buffers, which can't be deleted while a source uses them.
    alDeleteSources(static_cast<ALsizei>(sources.size()), sources.data());
    for (const SoundClip* clip : decoded) {
        // Clips outlive the device. Resetting both members lets another device decode them anew.
        const ALuint buffer = clip->buffer.exchange(0);
        if (buffer) alDeleteBuffers(1, &buffer);
        clip->isRequested = false;
    }
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

// `isRequested` and `decoded` need no lock, since Run and Decode don't touch them. A clip is
// queued once; if its file can't be opened then, the result stays 0.
ALuint SoundDevice::BufferOf(const SoundClip& clip) {
    if (!clip.isRequested) {
        clip.isRequested = true;
        decoded.push_back(&clip);
        {
            const std::lock_guard lock(mutex);
            toDecode.push_back(&clip);
            hasNews = true;
        }
        wake.notify_one();
    }
    return clip.buffer;
}

void SoundDevice::Add(std::shared_ptr<SoundStream> stream) {
    {
        const std::lock_guard lock(mutex);
        streams.push_back(std::move(stream));
        hasNews = true;
    }
    wake.notify_one();
}

ALuint SoundDevice::TakeSource() {
    if (freeSources.empty()) return 0;
    const ALuint source = freeSources.back();
    freeSources.pop_back();
    return source;
}

void SoundDevice::Suspend(bool suspended) {
    // Without this extension the call does nothing.
    if (!alcIsExtensionPresent(device, "ALC_SOFT_pause_device")) return;
    const char* name = suspended ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
    if (auto* change = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, name)))
        change(device);
}

void SoundDevice::Run() {
    std::unique_lock lock(mutex);
    while (!isEnding) {
        // Reset before the work, so that whatever is added during it sets the flag again and the
        // wait below ends at once.
        hasNews = false;
        // The copies keep the streams alive while the lock is released and Add may change the
        // list.
        std::vector<std::shared_ptr<SoundStream>> fed = streams;
        const SoundClip* clip = toDecode.empty() ? nullptr : toDecode.front();
        if (clip) toDecode.erase(toDecode.begin());
        lock.unlock();
        // Decodes one clip at a time, so that music never runs dry meanwhile.
        for (const auto& stream : fed)
            stream->Feed();
        if (clip) Decode(*clip);
        // Otherwise these references would keep a finished stream alive through the wait, which
        // can be endless.
        fed.clear();
        lock.lock();
        std::erase_if(streams, [](const auto& stream) { return stream->isOver.load(); });
        if (!toDecode.empty()) continue;
        const auto mustGoOn = [&] { return hasNews || isEnding; };
        // Without music there is nothing to refill, so the thread sleeps until it gets news.
        if (streams.empty()) {
            wake.wait(lock, mustGoOn);
        } else {
            wake.wait_for(lock, FeedingTime, mustGoOn);
        }
    }
}

void SoundDevice::Decode(const SoundClip& clip) {
    SF_INFO info{};
    SNDFILE* file = sf_open(clip.path.c_str(), SFM_READ, &info);
    if (!file) return;
    std::vector<short> samples;
    Read(file, clip.channels, clip.frames, samples);
    sf_close(file);
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, FormatOf(clip.channels), samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(short)), clip.rate);
    // Stored last: whoever reads a number other than 0 gets a buffer that is already filled.
    clip.buffer = buffer;
}
