#include "engine/system/PreferencesFile.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <utility>

#include "engine/base/Log.h"

namespace {

constexpr auto CopyEnding = ".copy";
constexpr auto NewEnding = ".new";  // of a file that is still being written

struct DatabaseProblem : std::runtime_error {
    DatabaseProblem(int code, const std::string& text) : std::runtime_error(text), code(code) {}

    /// A full disk or a missing permission may pass, and the file behind it is whole. Everything else is
    /// damage, which stays.
    bool IsDamage() const {
        if (code == SQLITE_IOERR_READ || code == SQLITE_IOERR_SHORT_READ || code == SQLITE_IOERR_CORRUPTFS)
            return true;
        constexpr int mayPass[] = {SQLITE_PERM,  SQLITE_BUSY, SQLITE_LOCKED,   SQLITE_NOMEM,
                                   SQLITE_IOERR, SQLITE_FULL, SQLITE_CANTOPEN, SQLITE_PROTOCOL};
        return std::ranges::find(mayPass, code & 0xff) == std::end(mayPass);
    }

    int code;
};

/// Keeps a damaged file and its log as `.broken`. The earlier ones become `.broken2` and `.broken3`; older
/// ones go, or a failing disk would be filled with them.
void KeepAside(const std::string& path) {
    std::error_code isMissing;
    if (!std::filesystem::exists(path, isMissing)) return;
    const auto move = [&](const std::string& from, const std::string& to) {
        for (const char* log : {"-wal", ""}) {
            std::filesystem::remove(path + to + log, isMissing);
            std::filesystem::rename(path + from + log, path + to + log, isMissing);
        }
    };
    move(".broken2", ".broken3");
    move(".broken", ".broken2");
    move("", ".broken");
}

}  // namespace

/// Keeps other programs from the file. The system lifts the lock when this program ends, also when it is
/// killed.
class PreferencesFile::Lock {
public:
    explicit Lock(const std::string& path) : handle(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
        if (handle < 0 || flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
        close(handle);
        throw IsTaken("in use by another program");
    }
    ~Lock() {
        if (handle >= 0) close(handle);
    }
    Lock(const Lock&) = delete;

private:
    int handle;
};

/// One file of SQLite's, with a row for each key.
class PreferencesFile::Database {
    using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

public:
    explicit Database(const std::string& path, int creation = 0) {
        sqlite3* opened = nullptr;
        const int code = sqlite3_open_v2(path.c_str(), &opened,
                                         SQLITE_OPEN_READWRITE | SQLITE_OPEN_EXRESCODE | creation, nullptr);
        file.reset(opened);  // there is a handle even when opening fails, and it knows why
        Check(code);
        sqlite3_busy_timeout(opened, 2000);
    }

    void Run(const char* statements) {
        Check(sqlite3_exec(file.get(), statements, nullptr, nullptr, nullptr));
    }

    void CheckPages() {
        const std::string result = ReadText("PRAGMA integrity_check(1)");
        if (result != "ok") throw DatabaseProblem(SQLITE_CORRUPT, result.substr(result.rfind('\n') + 1));
    }

    /// Returns true for a file of the game's first version, which has no checksums.
    bool IsEarlier() {
        return ReadText("SELECT max(name) FROM sqlite_master WHERE type = 'table'") == "preferences";
    }

    /// Adds all values that can be read, also when it throws because of the others. Those with a wrong
    /// checksum are `doubtful`.
    void ReadRows(bool isEarlier, bool isBackwards, PreferenceMap& values, PreferenceMap& doubtful) {
        std::string query = isEarlier ? "SELECT key, value FROM preferences NOT INDEXED ORDER BY rowid"
                                      : "SELECT key, value, checksum FROM entries ORDER BY key";
        if (isBackwards) query += " DESC";
        const Statement row = Prepare(query.c_str());
        while (Step(row)) {
            const std::string key = TextOf(row, 0);
            Preference value = ValueOf(row, 1);
            const bool isRight = isEarlier || sqlite3_column_int64(row.get(), 2) == ChecksumOf(key, value);
            (isRight ? values : doubtful).emplace(key, std::move(value));
        }
        if (!doubtful.empty())
            throw DatabaseProblem(SQLITE_CORRUPT, "wrong checksum of " + doubtful.begin()->first);
    }

    /// Throws when a value is missing, or older than the others. A disk that confirms a write and loses it
    /// leaves such a page, in which every checksum is right; only their sum in the file's header no longer
    /// fits.
    void CheckSum(const PreferenceMap& values) {
        if (ReadText("PRAGMA user_version") != std::to_string(SumOf(values)))
            throw DatabaseProblem(SQLITE_CORRUPT, "some of it is missing or older than the rest");
    }

    /// With its log, the file holds whole transactions at whatever moment the program is killed. `EmptyLog`
    /// chooses a good moment to empty the log; in the middle of a write that happens only at 20 MB.
    void BeginWriting() { Run("PRAGMA journal_mode=WAL; PRAGMA wal_autocheckpoint=5000"); }

    /// Writes all changes or, when it throws, none. The header gets the sum over all values. A durable write
    /// waits for the disk once, and takes all earlier ones along; it needs no changes of its own for that.
    void Write(const PreferenceMap& changes, const PreferenceMap& all, bool isDurable) {
        Run(isDurable ? "PRAGMA synchronous=FULL" : "PRAGMA synchronous=NORMAL");
        Run("BEGIN IMMEDIATE");
        try {
            for (const auto& [key, value] : changes)
                WriteRow(key, value);
            Run(("PRAGMA user_version=" + std::to_string(SumOf(all))).c_str());
            Run("COMMIT");
        } catch (...) {
            sqlite3_exec(file.get(), "ROLLBACK", nullptr, nullptr, nullptr);
            throw;
        }
    }
    /// Moves the log into the file and gives its room back, as far as that goes.
    void FreeLog() {
        sqlite3_wal_checkpoint_v2(file.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
    }

    /// The system goes on writing to a file that was deleted, and nobody would ever read it.
    bool IsDeleted() {
        int hasMoved = 0;
        sqlite3_file_control(file.get(), "main", SQLITE_FCNTL_HAS_MOVED, &hasMoved);
        return hasMoved != 0;
    }

private:
    void Check(int code) const {
        if (code != SQLITE_OK && code != SQLITE_DONE) throw DatabaseProblem(code, sqlite3_errmsg(file.get()));
    }
    Statement Prepare(const char* text) {
        sqlite3_stmt* statement = nullptr;
        Check(sqlite3_prepare_v2(file.get(), text, -1, &statement, nullptr));
        return {statement, sqlite3_finalize};
    }
    /// Goes on to the next row; returns false after the last one.
    bool Step(const Statement& statement) {
        const int code = sqlite3_step(statement.get());
        if (code != SQLITE_ROW) Check(code);
        return code == SQLITE_ROW;
    }
    std::string ReadText(const char* query) {
        const Statement found = Prepare(query);
        return Step(found) ? TextOf(found, 0) : std::string();
    }
    static std::string TextOf(const Statement& row, int column) {
        const auto* text = static_cast<const char*>(sqlite3_column_blob(row.get(), column));
        return {text ? text : "", static_cast<std::size_t>(sqlite3_column_bytes(row.get(), column))};
    }
    static Preference ValueOf(const Statement& row, int column) {
        const int type = sqlite3_column_type(row.get(), column);
        if (type == SQLITE_NULL) return {};
        if (type == SQLITE_INTEGER) return sqlite3_column_int(row.get(), column);
        return std::make_shared<const std::string>(TextOf(row, column));
    }
    void BindText(int place, const std::string& text) {
        sqlite3_bind_text64(insertion.get(), place, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
    }

    /// FNV-1a, which notices each single wrong byte, and nearly all other damage.
    static std::int64_t ChecksumOf(const std::string& key, const Preference& value) {
        std::uint64_t sum = 0xcbf2'9ce4'8422'2325;
        const auto add = [&sum](std::string_view bytes) {
            for (const char byte : bytes)
                sum = (sum ^ static_cast<unsigned char>(byte)) * 0x100'0000'01b3;
        };
        add(key + ' ' + std::to_string(value.index()) + ' ');
        if (const auto* number = std::get_if<1>(&value)) add(std::to_string(*number));
        if (const auto* text = std::get_if<2>(&value)) add(**text);
        return static_cast<std::int64_t>(sum);
    }
    /// Never returns the 0 that a new file has in its header, so a half written file isn't taken for a whole
    /// one.
    static std::int32_t SumOf(const PreferenceMap& values) {
        std::uint32_t sum = 0;
        for (const auto& [key, value] : values)
            sum += static_cast<std::uint32_t>(ChecksumOf(key, value));
        return static_cast<std::int32_t>(std::max(sum, 1u));
    }

    void WriteRow(const std::string& key, const Preference& value) {
        if (!insertion) insertion = Prepare("INSERT OR REPLACE INTO entries VALUES(?, ?, ?)");
        sqlite3_clear_bindings(insertion.get());
        BindText(1, key);
        sqlite3_bind_int64(insertion.get(), 2, ChecksumOf(key, value));
        if (const auto* number = std::get_if<1>(&value)) sqlite3_bind_int(insertion.get(), 3, *number);
        if (const auto* text = std::get_if<2>(&value)) BindText(3, **text);
        sqlite3_step(insertion.get());
        Check(sqlite3_reset(insertion.get()));  // reports what went wrong in the step
    }

    std::unique_ptr<sqlite3, decltype(&sqlite3_close)> file{nullptr, sqlite3_close};
    Statement insertion{nullptr, sqlite3_finalize};  // ends before the file
};

struct PreferencesFile::Content {
    PreferenceMap values;                // all that can be read
    PreferenceMap doubtful;              // what has a wrong checksum
    bool isComplete = false;             // and nothing is missing among them
    std::string damage;                  // empty when there is none
    std::unique_ptr<Database> database;  // null unless it can go on as it is
};

// ---- Opening, and the order in which a damaged file is mended

PreferencesFile::PreferencesFile(std::string filePath) : path(std::move(filePath)) {
    TakeLock();
    Content found = ReadFile(path);
    if (!found.damage.empty()) found = ReadFile(path);  // a disk may fail once
    const bool isDamaged = !found.damage.empty();
    const bool isMissing = !isDamaged && !found.isComplete;
    database = std::move(found.database);
    const bool isWhole = found.isComplete;
    values = isWhole ? std::move(found.values) : Recover(found);
    if (!isWhole && !values.empty()) values.insert_or_assign(CameBackKey, std::int32_t{1});
    if (isDamaged) LogError(path + " is damaged: " + found.damage);
    if (isMissing && !values.empty()) LogError(path + " is missing, and comes from its copy");
    if (database) {
        database->BeginWriting();
        std::error_code isMissingAsUsual;
        std::filesystem::remove(path + NewEnding, isMissingAsUsual);  // or later damage would bring it back
    } else {
        Replace(values, isDamaged);
    }
}

PreferencesFile::~PreferencesFile() = default;

/// Makes the folder, too, which may be new, or have been deleted together with the lock.
void PreferencesFile::TakeLock() {
    std::error_code isSeenByWhoOpensIt;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), isSeenByWhoOpensIt);
    lock.reset();
    lock = std::make_unique<Lock>(path + ".lock");
}

/// Goes on when it meets damage, since the rest may be whole. Throws when the file is out of reach.
PreferencesFile::Content PreferencesFile::ReadFile(const std::string& path) {
    Content content;
    if (std::error_code ignored; !std::filesystem::exists(path, ignored)) return content;
    std::unique_ptr<Database> database;
    const auto isFine = [&](const auto& step) {
        try {
            step();
            return true;
        } catch (const DatabaseProblem& problem) {
            if (!problem.IsDamage()) throw;
            if (content.damage.empty()) content.damage = problem.what();
            return false;
        }
    };

    if (!isFine([&] { database = std::make_unique<Database>(path); })) return content;
    bool isEarlier = false;
    isFine([&] { database->CheckPages(); });
    isFine([&] { isEarlier = database->IsEarlier(); });
    // A way through the file ends at a damaged page, so what lies behind it is read from the other end.
    for (const bool isBackwards : {false, true}) {
        if (isFine([&] { database->ReadRows(isEarlier, isBackwards, content.values, content.doubtful); }))
            break;
    }
    content.isComplete =
        isEarlier ? content.damage.empty() : isFine([&] { database->CheckSum(content.values); });
    if (!isEarlier && content.damage.empty()) content.database = std::move(database);
    return content;
}

/// Returns what takes the place of a damaged or missing file. Values belong together, as a claimed mail and
/// the player's gems do, so all come from one file as long as any is complete. Only if none is, each value
/// comes from wherever it can be read; one that is damaged everywhere is better than none.
PreferenceMap PreferencesFile::Recover(Content& found) const {
    Content next = ReadFile(path + NewEnding);  // complete when a kill came just before it was renamed
    if (next.isComplete) return std::move(next.values);
    Content copy = ReadFile(path + CopyEnding);
    if (copy.isComplete) return std::move(copy.values);
    if (!copy.damage.empty()) {
        // It also stays in its place, for a caller who can't understand the values.
        std::error_code isFull;
        KeepAside(path + CopyEnding);
        std::filesystem::copy_file(path + CopyEnding + ".broken", path + CopyEnding, isFull);
    }
    for (PreferenceMap* const rest : {&copy.values, &found.doubtful, &copy.doubtful})
        found.values.merge(*rest);
    return std::move(found.values);
}

void PreferencesFile::WriteNewFile(const std::string& path, const PreferenceMap& values) {
    std::error_code isSeenByWhoOpensIt;
    std::filesystem::remove(path, isSeenByWhoOpensIt);
    Database file(path, SQLITE_OPEN_CREATE);
    // Nobody needs it before it is whole, so it needs no journal, and one sync at its end.
    file.Run("PRAGMA journal_mode=OFF; PRAGMA synchronous=OFF");
    file.Run("CREATE TABLE entries(key TEXT PRIMARY KEY, checksum INTEGER, value) WITHOUT ROWID");
    file.Write(values, values, true);
}

/// Puts a new file in the place of one that is damaged, missing or of the first version. After a kill before
/// the last step, `Recover` finds the new file and goes on from it.
void PreferencesFile::Replace(const PreferenceMap& all, bool isOldKept) {
    WriteNewFile(path + NewEnding, all);
    database.reset();
    if (isOldKept) KeepAside(path);
    // An old log would be played into the new file, and whoever may not write its index, can't write at all.
    for (const char* log : {"-wal", "-shm"})
        std::filesystem::remove(path + log);
    std::filesystem::rename(path + NewEnding, path);
    database = std::make_unique<Database>(path);
    database->BeginWriting();
}

// ---- The running game

bool PreferencesFile::Write(const PreferenceMap& changes, bool isDurable) {
    PreferenceMap all = values;
    for (const auto& [key, value] : changes)
        all.insert_or_assign(key, value);
    const auto write = [&] {
        if (!database || database->IsDeleted())
            throw DatabaseProblem(SQLITE_READONLY_DBMOVED, "the file was deleted");
        if (changes.empty() && !(isDurable && hasVolatile)) return;
        database->Write(changes, all, isDurable);
        hasVolatile = !isDurable;
    };
    bool isSameFile = true;
    try {
        write();
    } catch (const DatabaseProblem& problem) {
        isSameFile = !problem.IsDamage();
        if (isSameFile) {
            database->FreeLog();  // on a full disk, its room may be all that is missing
            write();
        } else {
            TakeLock();
            Replace(all, true);
            hasVolatile = false;
        }
    }
    values = std::move(all);
    return isSameFile;
}

void PreferencesFile::EmptyLog() {
    if (database) database->FreeLog();
}

void PreferencesFile::KeepCopy() {
    WriteNewFile(path + CopyEnding + NewEnding, values);
    std::filesystem::rename(path + CopyEnding + NewEnding, path + CopyEnding);
}

std::string PreferencesFile::ReadText(const std::string& path, std::string_view key) {
    Content content = ReadFile(path);
    content.values.merge(content.doubtful);
    return TextOf(content.values, key);
}

std::string PreferencesFile::ReadCopiedText(const std::string& path, std::string_view key) {
    return ReadText(path + CopyEnding, key);
}

std::string PreferencesFile::TextOf(const PreferenceMap& values, std::string_view key) {
    const auto found = values.find(key);
    const auto* text = found == values.end() ? nullptr : std::get_if<2>(&found->second);
    return text ? **text : std::string();
}
