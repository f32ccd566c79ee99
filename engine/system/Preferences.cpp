#include "engine/system/Preferences.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/base/Log.h"
#include "engine/system/PreferencesFile.h"

namespace {

bool holdsFramesForDisk = false;

bool IsSame(const Preference& a, const Preference& b) {
    const auto* textA = std::get_if<2>(&a);
    const auto* textB = std::get_if<2>(&b);
    return textA && textB ? **textA == **textB : a == b;
}

/// Writes changes in the order in which they come. When the disk is slow, several frames become one
/// transaction.
class Writer {
public:
    explicit Writer(std::unique_ptr<PreferencesFile> file)
        : file(std::move(file)), thread([this] { Run(); }) {}
    /// What was not flushed may be lost.
    ~Writer() {
        {
            const std::lock_guard lock(mutex);
            isEnding = true;
        }
        wake.notify_one();
        thread.join();
    }

    /// Takes a frame's changes once those of the frame before are written, so that being killed costs one
    /// frame at most, however busy the device is.
    void Add(PreferenceMap changes, bool becomesCopy) {
        {
            std::unique_lock lock(mutex);
            written.wait(lock, [&] { return !hasWork && !isWriting; });
            for (auto& [key, value] : changes)
                waiting.insert_or_assign(key, std::move(value));
            isCopyWanted |= becomesCopy;
            hasWork = true;
        }
        wake.notify_one();
    }

    /// Waits until everything is durable; false when something could not be written.
    bool Flush() {
        const int flush = BeginFlush();
        std::unique_lock lock(mutex);
        written.wait(lock, [&] { return flushesDone >= flush; });
        return !hasFailed;
    }

    /// Returns the number by which `IsFlushed` tells that everything is durable, or has failed.
    int BeginFlush() {
        const std::lock_guard lock(mutex);
        hasWork = true;
        wake.notify_one();
        return ++flushesWanted;
    }
    bool IsFlushed(int flush) {
        const std::lock_guard lock(mutex);
        return flushesDone >= flush;
    }

    bool HasFailed() const { return hasFailed; }
    bool TakeMended() { return isMended.exchange(false); }

    /// What went wrong since the last call, for the log.
    std::string TakeProblem() {
        const std::lock_guard lock(mutex);
        return std::exchange(problem, {});
    }

private:
    static constexpr std::chrono::seconds RetryTime{2};

    void Run() {
        std::unique_lock lock(mutex);
        while (true) {
            WaitForWork(lock);
            if (isEnding && !hasWork) return;
            hasWork = false;
            isWriting = true;
            const int flushes = flushesWanted;
            const bool becomesCopy = std::exchange(isCopyWanted, false);
            PreferenceMap changes = std::exchange(waiting, {});
            ++writesInLog;
            lock.unlock();
            std::string fault = Write(changes, flushes > flushesDone || hasFailed);
            std::string noCopy = becomesCopy && fault.empty() ? KeepCopy() : "";
            lock.lock();
            if (!noCopy.empty()) problem = std::move(noCopy);
            const bool hadFailed = hasFailed.exchange(!fault.empty());
            if (hasFailed) {
                if (!hadFailed) problem = std::move(fault);
                waiting.merge(changes);  // to try again with the next ones; what was set meanwhile is newer
                isCopyWanted |= becomesCopy;
            }
            flushesDone = flushes;
            isWriting = false;
            written.notify_all();
        }
    }

    /// Empties the file's log while the player rests, since a deal that came at that moment would have to
    /// wait. In a battle, which is saved again and again, it is emptied between two writes.
    void WaitForWork(std::unique_lock<std::mutex>& lock) {
        constexpr std::chrono::seconds Rest{5};
        constexpr int ManyWrites = 50;
        const auto isWanted = [&] { return hasWork || isEnding; };
        if (hasFailed) {
            wake.wait_for(lock, RetryTime, isWanted);
            return;
        }
        if (writesInLog > 0 && !wake.wait_for(lock, writesInLog < ManyWrites ? Rest : Rest * 0, isWanted)) {
            lock.unlock();
            file->EmptyLog();
            lock.lock();
            writesInLog = 0;
        }
        wake.wait(lock, isWanted);
    }

    /// Returns what went wrong, or an empty text.
    std::string Write(const PreferenceMap& changes, bool isDurable) {
        try {
            if (!file->Write(changes, isDurable)) isMended = true;
            return {};
        } catch (const std::exception& fault) {
            return fault.what();
        }
    }

    std::string KeepCopy() {
        try {
            file->KeepCopy();
            return {};
        } catch (const std::exception& fault) {
            return std::string("no copy, ") + fault.what();
        }
    }

    std::unique_ptr<PreferencesFile> file;
    std::mutex mutex;
    std::condition_variable wake;
    std::condition_variable written;
    PreferenceMap waiting;
    std::string problem;
    int flushesWanted = 0;
    int flushesDone = 0;
    int writesInLog = 0;
    bool isCopyWanted = false;
    bool hasWork = false;
    bool isWriting = false;
    std::atomic<bool> hasFailed = false;
    std::atomic<bool> isMended = false;
    bool isEnding = false;
    std::thread thread;  // last, so that it finds everything made
};

struct Store {
    PreferenceMap values;
    PreferenceMap changes;  // of this frame
    bool isCopyWanted = false;
    bool isTaken = false;
    bool isLeftToOthers = false;
    std::shared_ptr<Writer> writer;
    std::string path;
};

Store& TheStore() {
    static Store* store = new Store;  // never destroyed: a thread may still write when main has ended
    return *store;
}

/// Null when there is none, or when it was removed.
const Preference* Find(std::string_view key) {
    const auto found = TheStore().values.find(key);
    return found == TheStore().values.end() || found->second.index() == 0 ? nullptr : &found->second;
}

void Set(std::string_view key, Preference value) {
    Store& store = TheStore();
    const Preference* known = Find(key);
    if (IsSame(known ? *known : Preference(), value)) return;
    if (store.writer) store.changes.insert_or_assign(std::string(key), value);
    store.values.insert_or_assign(std::string(key), std::move(value));
}

void HandOver(Store& store) {
    store.writer->Add(std::exchange(store.changes, {}), std::exchange(store.isCopyWanted, false));
}

void ReportProblem(const std::string& problem) {
    if (!problem.empty()) LogError("cannot write " + TheStore().path + ": " + problem);
}

}  // namespace

void Preferences::Open(const std::string& path) {
    Close();
    Store& store = TheStore();
    store.path = path;
    if (path.empty()) return;
    try {
        auto file = std::make_unique<PreferencesFile>(path);
        store.values = file->Values();
        store.writer = std::make_shared<Writer>(std::move(file));
    } catch (const PreferencesFile::IsTaken& problem) {
        store.isTaken = true;
        LogWarning(path + " is " + problem.what());
    } catch (const std::exception& problem) {
        LogError(path + ": " + problem.what());
    }
}

bool Preferences::IsUsable() {
    return TheStore().writer || TheStore().path.empty() || TheStore().isLeftToOthers;
}

bool Preferences::IsTaken() {
    return TheStore().isTaken;
}

bool Preferences::IsFailing() {
    return TheStore().writer && TheStore().writer->HasFailed();
}

bool Preferences::TakeMended() {
    return TheStore().writer && TheStore().writer->TakeMended();
}

void Preferences::Reopen() {
    Open(std::string(TheStore().path));
}

std::filesystem::path Preferences::Folder() {
    return std::filesystem::path(TheStore().path).parent_path();
}

void Preferences::LetGo() {
    if (TheStore().writer) Flush();
    TheStore().writer.reset();
    TheStore().isLeftToOthers = true;
}

void Preferences::Close() {
    if (TheStore().writer) Flush();
    TheStore() = {};
}

void Preferences::KeepCopy() {
    TheStore().isCopyWanted = true;
}

std::string Preferences::GetCopiedText(std::string_view key) {
    return TheStore().path.empty() ? std::string() : PreferencesFile::ReadCopiedText(TheStore().path, key);
}

bool Preferences::Has(std::string_view key) {
    return Find(key) != nullptr;
}

std::int32_t Preferences::GetInt(std::string_view key, std::int32_t fallback) {
    const Preference* value = Find(key);
    return value && value->index() == 1 ? std::get<1>(*value) : fallback;
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) {
    const Preference* value = Find(key);
    return value && value->index() == 2 ? *std::get<2>(*value) : std::string(fallback);
}

void Preferences::SetInt(std::string_view key, std::int32_t value) {
    Set(key, value);
}

void Preferences::SetText(std::string_view key, std::string value) {
    Set(key, std::make_shared<const std::string>(std::move(value)));
}

void Preferences::Remove(std::string_view key) {
    Set(key, {});
}

void Preferences::RemoveAll() {
    for (const auto& [key, value] : PreferenceMap(TheStore().values))
        Remove(key);
}

bool Preferences::Flush() {
    Store& store = TheStore();
    if (!store.writer) return IsUsable();
    HandOver(store);
    const bool isSafe = store.writer->Flush();
    ReportProblem(store.writer->TakeProblem());
    return isSafe;
}

void Preferences::HoldFramesForDisk() {
    holdsFramesForDisk = true;
}

Task<bool> Preferences::FlushLater() {
    if (!TheStore().writer) co_return IsUsable();
    co_await NextFrame();  // whatever this frame still sets is handed over first, and needn't wait for the
                           // disk
    const std::weak_ptr<Writer> used = TheStore().writer;
    if (used.expired()) co_return false;
    if (holdsFramesForDisk) co_return Flush();
    HandOver(TheStore());
    const int flush = used.lock()->BeginFlush();
    co_await Until([&] {
        const std::shared_ptr<Writer> writer = used.lock();
        return !writer || writer->IsFlushed(flush);
    });
    const std::shared_ptr<Writer> writer = used.lock();
    co_return writer && !writer->HasFailed();
}

void Preferences::EndFrame() {
    Store& store = TheStore();
    if (!store.writer) return;
    if (!store.changes.empty() || store.isCopyWanted) HandOver(store);
    ReportProblem(store.writer->TakeProblem());
}
