#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>

/// A number, a text, or nothing for a key that was removed. Texts are shared with the writing thread, so that
/// a save of a megabyte is never copied within a frame.
using Preference = std::variant<std::monostate, std::int32_t, std::shared_ptr<const std::string>>;
using PreferenceMap = std::map<std::string, Preference, std::less<>>;

/// The file in which the preferences outlast the program, and the copy beside it. Disks lose writes, cleaners
/// delete files and bits turn over, so each value has a checksum, and so has the whole: damage is noticed
/// when the file is opened, and a new file takes the place of the broken one, which is kept.
class PreferencesFile {
public:
    /// Thrown while another running program has the file.
    struct IsTaken : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    /// Reads everything, and mends the file where it must. Throws when it is out of reach, as on a full disk;
    /// then nothing is lost.
    explicit PreferencesFile(std::string path);
    /// Is set among the values when they came back from the copy, and may be older than the last ones
    /// written. Whoever needs to know that removes it.
    static constexpr auto CameBackKey = "CAME_BACK_FROM_COPY";
    ~PreferencesFile();
    PreferencesFile(const PreferencesFile&) = delete;

    const PreferenceMap& Values() const { return values; }

    /// Writes all changes or, when it throws, none. Durable ones survive a loss of power, too. False when the
    /// file was gone or damaged, and a new one with all values has taken its place.
    [[nodiscard]] bool Write(const PreferenceMap& changes, bool isDurable);

    /// Moves what was written from the log into the file, which waits for the disk twice. Nothing depends on
    /// it, but the log only grows until then.
    void EmptyLog();

    /// Makes what is written now the copy from which a damaged file will be mended.
    void KeepCopy();
    /// Reads one text from the file, which another program may have, or from its copy. Returns an empty one
    /// when there is none under that key.
    static std::string ReadText(const std::string& path, std::string_view key);
    static std::string ReadCopiedText(const std::string& path, std::string_view key);
    static std::string TextOf(const PreferenceMap& values, std::string_view key);

private:
    class Database;
    class Lock;
    struct Content;

    static Content ReadFile(const std::string& path);
    static void WriteNewFile(const std::string& path, const PreferenceMap& values);
    void TakeLock();
    PreferenceMap Recover(Content& found) const;
    void Replace(const PreferenceMap& all, bool isOldKept);

    const std::string path;
    PreferenceMap values;     // as the file has them
    bool hasVolatile = true;  // something that a loss of power would take, perhaps of an earlier run
    std::unique_ptr<Lock> lock;
    std::unique_ptr<Database> database;
};
