#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>

enum class LoggerType { Engine, Console };
enum class LogColor { None, Red, Green, Blue, Cyan, Magenta, Yellow, SeaBlue, Orange };

/// Where the lines of `delog` go, and what they look like.
struct LogConfig {
    bool enableLog = true;
    std::string logPrefix = "#";
    bool enableTime = true;
    std::string logSeparate = ">>";
    bool enableThreadID = true;
    bool enableTrace = true;  // adds the call stack to errors and traces
    bool enableSave = true;
    bool enableCover = true;  // one file, replaced at each start; otherwise a dated file for each
    std::string savePath;     // a folder; empty: "DELog" beside the save, or "Logs" for the console
    std::string saveName = "ConsoleDELog.txt";
    LoggerType loggerEnum = LoggerType::Console;
};

/// Log lines for developers. They are off in the shipped game (`Globality::isDelogEnable`); what every log
/// should hold goes to the engine's Log. May be called from any thread.
class delog {
public:
    static void Log(std::string_view message) { Write(Kind::Log, LogColor::None, message); }
    static void ColorLog(LogColor color, std::string_view message) { Write(Kind::Log, color, message); }
    static void Warn(std::string_view message) { Write(Kind::Warn, LogColor::Yellow, message); }
    static void Error(std::string_view message) { Write(Kind::Error, LogColor::Red, message); }
    static void Trace(std::string_view message) { Write(Kind::Trace, LogColor::Magenta, message); }

    /// Writes the bytes as numbers, ten to a line, to `printer` or otherwise to the log.
    static void PrintBytesArray(std::span<const std::uint8_t> bytes, std::string_view prefix,
                                const std::function<void(const std::string&)>& printer = {});

    /// Returns the call stack, a line for each call, without the `skipped` innermost ones.
    static std::string StackTrace(int skipped = 1);

    /// Changes the settings. Without this call, those of the shipped game hold.
    static void InitSettings(LogConfig config);

private:
    enum class Kind { Log, Warn, Error, Trace };
    static void Write(Kind kind, LogColor color, std::string_view message);
    static void HandOver(LoggerType logger, Kind kind, LogColor color, const std::string& line);
};
