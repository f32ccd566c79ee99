#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/Singleton.h"

enum class LoggerType { Engine, Console };
enum class LogColor { None, Red, Green, Blue, Cyan, Magenta, Yellow, SeaBlue, Orange };

/// Where the lines of `delog` go and how they look. The defaults are those of a logger that nobody has set
/// up.
struct LogConfig {
    bool enableLog = true;
    std::string logPrefix = "#";
    bool enableTime = true;
    std::string logSeparate = ">>";
    bool enableThreadID = true;
    bool enableTrace = true;  // the call stack below errors and traces
    bool enableSave = true;
    bool enableCover = true;  // one file that each start replaces, else a dated one a start
    std::string savePath;     // ends with a slash; empty: chosen when the file is opened
    std::string saveName = "ConsoleDELog.txt";
    LoggerType loggerEnum = LoggerType::Console;
};

/// Log lines for developers, off in the shipped game (`Globality::isDelogEnable`). What players' logs should
/// hold too goes to the engine's Log. May be called from any thread.
class delog {
public:
    static void Log(std::string_view message);
    static void ColorLog(LogColor color, std::string_view message);
    static void Warn(std::string_view message);
    static void Error(std::string_view message);
    static void Trace(std::string_view message);

    static void InitSettings(LogConfig config = {});
};

/// Sets `delog` up at its first line.
class LogSys final : public Singleton<LogSys> {
public:
    void Init();

private:
    bool isInit = false;
};
