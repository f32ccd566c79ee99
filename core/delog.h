#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>

enum class LoggerType { Engine, Console };
enum class LogColor { None, Red, Green, Blue, Cyan, Magenta, Yellow, SeaBlue, Orange };

/// Where the lines of `delog` go and how they look.
struct LogConfig {
    bool enableLog = true;
    std::string logPrefix = "#";
    bool enableTime = true;
    std::string logSeparate = ">>";
    bool enableThreadID = true;
    bool enableTrace = true;  // the call stack below errors and traces
    bool enableSave = true;
    bool enableCover = true;  // one file that each start replaces, else a dated one a start
    std::string savePath;     // a folder; empty: "DELog" beside the save, for the console "Logs"
    std::string saveName = "ConsoleDELog.txt";
    LoggerType loggerEnum = LoggerType::Console;
};

/// Log lines for developers, off in the shipped game (`Globality::isDelogEnable`). What every log should hold
/// goes to the engine's Log. May be called from any thread.
class delog {
public:
    static void Log(std::string_view message) { Write(Kind::Log, LogColor::None, message); }
    static void ColorLog(LogColor color, std::string_view message) { Write(Kind::Log, color, message); }
    static void Warn(std::string_view message) { Write(Kind::Warn, LogColor::Yellow, message); }
    static void Error(std::string_view message) { Write(Kind::Error, LogColor::Red, message); }
    static void Trace(std::string_view message) { Write(Kind::Trace, LogColor::Magenta, message); }

    /// The bytes as numbers, ten a line, to `printer` or else to the log.
    static void PrintBytesArray(std::span<const std::uint8_t> bytes, std::string_view prefix,
                                const std::function<void(const std::string&)>& printer = {});

    /// The calls that led here, a line each, without the `skipped` innermost.
    static std::string StackTrace(int skipped = 1);

    /// Without this call, the first line sets it up as the shipped game has it.
    static void InitSettings(LogConfig config);

private:
    enum class Kind { Log, Warn, Error, Trace };
    static void Write(Kind kind, LogColor color, std::string_view message);
    static void HandOver(LoggerType logger, Kind kind, LogColor color, const std::string& line);
};
