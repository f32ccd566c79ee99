#include "engine/system/Preferences.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <condition_variable>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <thread>
#include <utility>
#include <variant>

#include "engine/base/Log.h"

namespace {

/// Texts are shared with the writing thread, so that a save of a megabyte is never copied within a frame.
using Value = std::variant<std::int32_t, std::shared_ptr<const std::string>>;
using Values = std::map<std::string, Value, std::less<>>;
/// None: the key was removed.
using Changes = std::map<std::string, std::optional<Value>, std::less<>>;

bool IsSame(const Value& a, const Value& b) {
    const auto* textA = std::get_if<1>(&a);
    const auto* textB = std::get_if<1>(&b);
    return textA && textB ? **textA == **textB : a == b;
}

struct DatabaseProblem : std::runtime_error {
    DatabaseProblem(int code, const std::string& text) : std::runtime_error(text), code(code) {}
    bool IsBroken() const { return code == SQLITE_CORRUPT || code == SQLITE_NOTADB; }
    int code;
};

/// The file: one row a key.
class Database {
public:
    explicit Database(const std::string& path) : file(Open(path)) {
        Check(sqlite3_errcode(file.get()));
        sqlite3_busy_timeout(file.get(), 2000);
        // Killed at any moment, the file holds whole transactions; the log is synced by `MakeDurable`.
        Run("PRAGMA journal_mode=WAL");
        Run("PRAGMA synchronous=NORMAL");
        Run("CREATE TABLE IF NOT EXISTS preferences(key TEXT PRIMARY KEY, value)");
    }
    ~Database() {
        for (sqlite3_stmt* statement : {insertion, removal})
            sqlite3_finalize(statement);
    }
    Database(const Database&) = delete;

    Values Read() {
        Values values;
        sqlite3_stmt* rows = Prepare("SELECT key, value FROM preferences");
        int code = SQLITE_OK;
        while ((code = sqlite3_step(rows)) == SQLITE_ROW)
            values[TextOf(rows, 0)] = ValueOf(rows);
        sqlite3_finalize(rows);
        if (code != SQLITE_DONE) Check(code);
        return values;
    }

    /// All of them or, when it throws, none.
    void Write(const Changes& changes) {
        Run("BEGIN IMMEDIATE");
        try {
            for (const auto& [key, value] : changes)
                WriteOne(key, value);
            Run("COMMIT");
        } catch (...) {
            sqlite3_exec(file.get(), "ROLLBACK", nullptr, nullptr, nullptr);
            throw;
        }
    }

    /// Survives a loss of power, too.
    void MakeDurable() {
        Check(sqlite3_wal_checkpoint_v2(file.get(), nullptr, SQLITE_CHECKPOINT_FULL, nullptr, nullptr));
    }

    /// Moves the log into the file and gives its room back, as far as that goes.
    void FreeLog() {
        sqlite3_wal_checkpoint_v2(file.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
    }

    /// The file as it is now, under another name.
    void CopyTo(const std::string& path) {
        sqlite3_stmt* copy = Prepare("VACUUM INTO ?");
        BindText(copy, 1, path);
        sqlite3_step(copy);
        Check(sqlite3_finalize(copy));
    }

private:
    /// Also a file that can't be opened has a handle, which knows why.
    static std::unique_ptr<sqlite3, decltype(&sqlite3_close)> Open(const std::string& path) {
        sqlite3* opened = nullptr;
        sqlite3_open(path.c_str(), &opened);
        return {opened, sqlite3_close};
    }
    void Check(int code) const {
        if (code != SQLITE_OK && code != SQLITE_DONE)
            throw DatabaseProblem(code & 0xff, sqlite3_errmsg(file.get()));
    }
    void Run(const char* statement) { Check(sqlite3_exec(file.get(), statement, nullptr, nullptr, nullptr)); }
    sqlite3_stmt* Prepare(const char* text) {
        sqlite3_stmt* statement = nullptr;
        Check(sqlite3_prepare_v2(file.get(), text, -1, &statement, nullptr));
        return statement;
    }
    static std::string TextOf(sqlite3_stmt* row, int column) {
        const auto* text = static_cast<const char*>(sqlite3_column_blob(row, column));
        return {text ? text : "", static_cast<std::size_t>(sqlite3_column_bytes(row, column))};
    }
    static Value ValueOf(sqlite3_stmt* row) {
        if (sqlite3_column_type(row, 1) == SQLITE_INTEGER) return sqlite3_column_int(row, 1);
        return std::make_shared<const std::string>(TextOf(row, 1));
    }
    static void BindText(sqlite3_stmt* statement, int place, const std::string& text) {
        sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
    }
    void WriteOne(const std::string& key, const std::optional<Value>& value) {
        if (!insertion) insertion = Prepare("INSERT OR REPLACE INTO preferences VALUES(?, ?)");
        if (!removal) removal = Prepare("DELETE FROM preferences WHERE key = ?");
        sqlite3_stmt* statement = value ? insertion : removal;
        BindText(statement, 1, key);
        if (value && value->index() == 0) sqlite3_bind_int(statement, 2, std::get<0>(*value));
        if (value && value->index() == 1) BindText(statement, 2, *std::get<1>(*value));
        sqlite3_step(statement);
        Check(sqlite3_reset(statement));  // reports what went wrong in the step
    }

    std::unique_ptr<sqlite3, decltype(&sqlite3_close)> file;
    sqlite3_stmt* insertion = nullptr;
    sqlite3_stmt* removal = nullptr;
};

/// Keeps other programs from a file. The system lifts it when this one ends, however it ends.
class FileLock {
public:
    explicit FileLock(const std::string& path)
        : handle(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
        isTaken = handle >= 0 && flock(handle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    }
    ~FileLock() {
        if (handle >= 0) close(handle);
    }
    FileLock(const FileLock&) = delete;

    /// By another program.
    bool IsTaken() const { return isTaken; }

private:
    int handle;
    bool isTaken = false;
};

/// Writes changes in the order in which they come. When the disk is slow, several frames become one
/// transaction. Before the first of them it copies the file as this start has found it.
class Writer {
public:
    Writer(std::unique_ptr<Database> database, std::string copyPath)
        : database(std::move(database)), copyPath(std::move(copyPath)), thread([this] { Run(); }) {}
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
    void Add(Changes changes) {
        {
            std::unique_lock lock(mutex);
            written.wait(lock, [&] { return !hasWork && !isWriting; });
            for (auto& [key, value] : changes)
                waiting.insert_or_assign(key, std::move(value));
            hasWork = true;
        }
        wake.notify_one();
    }

    /// Waits until everything is durable; false when something could not be written.
    bool Flush() {
        std::unique_lock lock(mutex);
        const int wanted = ++flushesWanted;
        hasWork = true;
        wake.notify_one();
        written.wait(lock, [&] { return flushesDone >= wanted; });
        return !hasFailed;
    }

    bool HasFailed() const { return hasFailed; }

    /// What went wrong since the last call, for the log.
    std::string TakeProblem() {
        const std::lock_guard lock(mutex);
        return std::exchange(problem, {});
    }

private:
    static constexpr std::chrono::seconds RetryTime{2};

    void Run() {
        std::string noCopy = KeepCopy();
        std::unique_lock lock(mutex);
        problem = std::move(noCopy);
        while (true) {
            const auto isWanted = [&] { return hasWork || isEnding; };
            if (hasFailed) {
                wake.wait_for(lock, RetryTime, isWanted);
            } else {
                wake.wait(lock, isWanted);
            }
            if (isEnding && !hasWork) return;
            hasWork = false;
            isWriting = true;
            const int flushes = flushesWanted;
            Changes changes = std::exchange(waiting, {});
            lock.unlock();
            std::string fault = Write(changes, flushes > flushesDone || hasFailed);
            lock.lock();
            const bool hadFailed = hasFailed.exchange(!fault.empty());
            if (hasFailed) {
                if (!hadFailed) problem = std::move(fault);
                waiting.merge(changes);  // to try again with the next ones; what was set meanwhile is newer
            }
            flushesDone = flushes;
            isWriting = false;
            written.notify_all();
        }
    }

    std::string KeepCopy() {
        try {
            std::filesystem::remove(copyPath + ".new");
            database->CopyTo(copyPath + ".new");
            std::filesystem::rename(copyPath + ".new", copyPath);
            return {};
        } catch (const std::exception& fault) {
            return fault.what();
        }
    }

    /// On a full disk, the room that the log takes may be all that is missing.
    std::string Write(const Changes& changes, bool durably) {
        if (WriteOnce(changes, durably).empty()) return {};
        database->FreeLog();
        return WriteOnce(changes, durably);
    }

    std::string WriteOnce(const Changes& changes, bool durably) {
        try {
            if (!changes.empty()) database->Write(changes);
            if (durably) database->MakeDurable();
            return {};
        } catch (const std::exception& fault) {
            return fault.what();
        }
    }

    std::unique_ptr<Database> database;
    std::string copyPath;
    std::mutex mutex;
    std::condition_variable wake;
    std::condition_variable written;
    Changes waiting;
    std::string problem;
    int flushesWanted = 0;
    int flushesDone = 0;
    bool hasWork = false;
    bool isWriting = false;
    std::atomic<bool> hasFailed = false;
    bool isEnding = false;
    std::thread thread;  // last, so that it finds everything made
};

struct Store {
    Values values;
    Changes changes;  // of this frame
    std::unique_ptr<FileLock> lock;
    std::unique_ptr<Writer> writer;
    std::string path;
};

Store& TheStore() {
    static Store* store = new Store;  // never destroyed: a thread may still write when main has ended
    return *store;
}

void KeepAside(const std::string& path) {
    for (const char* ending : {"", "-wal", "-shm"}) {
        std::error_code ignored;
        std::filesystem::rename(path + ending, path + ".broken" + ending, ignored);
    }
}

/// A loss of power may leave a file without anything. One that was ever used holds its table.
bool IsEmptied(const std::string& path) {
    std::error_code ignored;
    return std::filesystem::exists(path + ".copy", ignored) && std::filesystem::file_size(path, ignored) == 0;
}

/// Reads everything and starts to write. False when the file is broken; other problems may pass.
bool Attach(Store& store, const std::string& path) {
    try {
        auto database = std::make_unique<Database>(path);
        store.values = database->Read();
        store.writer = std::make_unique<Writer>(std::move(database), path + ".copy");
        return true;
    } catch (const DatabaseProblem& problem) {
        LogError(path + ": " + problem.what());
        return !problem.IsBroken();
    }
}

void Set(std::string_view key, Value value) {
    Store& store = TheStore();
    const auto known = store.values.find(key);
    if (known != store.values.end() && IsSame(known->second, value)) return;
    if (store.writer) store.changes.insert_or_assign(std::string(key), value);
    store.values.insert_or_assign(std::string(key), std::move(value));
}

const Value* Find(std::string_view key) {
    const auto found = TheStore().values.find(key);
    return found == TheStore().values.end() ? nullptr : &found->second;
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
    std::error_code ignored;
    std::filesystem::create_directories(Folder(), ignored);
    store.lock = std::make_unique<FileLock>(path + ".lock");
    if (IsTaken()) return LogWarning(path + " is in use by another program");
    if (!IsEmptied(path) && Attach(store, path)) return;
    KeepAside(path);
    std::error_code hasNoCopy;
    std::filesystem::rename(path + ".copy", path, hasNoCopy);
    Log("kept as " + path + ".broken, " + (hasNoCopy ? "beginning a new one" : "going on from its copy"));
    if (Attach(store, path)) return;
    std::filesystem::remove(path, hasNoCopy);  // that one was broken, too
    Attach(store, path);
}

bool Preferences::IsUsable() {
    return TheStore().writer || TheStore().path.empty();
}

bool Preferences::IsTaken() {
    return TheStore().lock && TheStore().lock->IsTaken();
}

bool Preferences::IsFailing() {
    return TheStore().writer && TheStore().writer->HasFailed();
}

void Preferences::Reopen() {
    Open(std::string(TheStore().path));
}

std::filesystem::path Preferences::Folder() {
    return std::filesystem::path(TheStore().path).parent_path();
}

void Preferences::Close() {
    if (TheStore().writer) Flush();
    TheStore().writer.reset();  // before its lock
    TheStore() = {};
}

bool Preferences::Has(std::string_view key) {
    return Find(key) != nullptr;
}

std::int32_t Preferences::GetInt(std::string_view key, std::int32_t fallback) {
    const Value* value = Find(key);
    return value && value->index() == 0 ? std::get<0>(*value) : fallback;
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) {
    const Value* value = Find(key);
    return value && value->index() == 1 ? *std::get<1>(*value) : std::string(fallback);
}

void Preferences::SetInt(std::string_view key, std::int32_t value) {
    Set(key, value);
}

void Preferences::SetText(std::string_view key, std::string value) {
    Set(key, std::make_shared<const std::string>(std::move(value)));
}

void Preferences::Remove(std::string_view key) {
    Store& store = TheStore();
    const auto found = store.values.find(key);
    if (found == store.values.end()) return;
    if (store.writer) store.changes.insert_or_assign(found->first, std::nullopt);
    store.values.erase(found);
}

void Preferences::RemoveAll() {
    while (!TheStore().values.empty())
        Remove(std::string(TheStore().values.begin()->first));
}

bool Preferences::Flush() {
    Store& store = TheStore();
    if (!store.writer) return IsUsable();
    store.writer->Add(std::exchange(store.changes, {}));
    const bool isSafe = store.writer->Flush();
    ReportProblem(store.writer->TakeProblem());
    return isSafe;
}

void Preferences::EndFrame() {
    Store& store = TheStore();
    if (!store.writer) return;
    if (!store.changes.empty()) store.writer->Add(std::exchange(store.changes, {}));
    ReportProblem(store.writer->TakeProblem());
}
