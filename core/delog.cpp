#include "core/delog.h"

#include <array>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <optional>
#include <thread>

#include "data/formulas/Globality.h"
#include "engine/base/Log.h"
#include "engine/system/Preferences.h"

#if __has_include(<execinfo.h>)
#include <execinfo.h>
#endif

namespace {

struct ColorLook {
    LogColor color;
    std::string_view tag;      // for the engine's log
    std::string_view console;  // the code for a terminal
};
constexpr auto ColorLooks = std::to_array<ColorLook>({
    {LogColor::Red, "<color=#FF0000>", "\033[31m"},
    {LogColor::Green, "<color=#00FF00>", "\033[92m"},
    {LogColor::Blue, "<color=#0000FF>", "\033[94m"},
    {LogColor::Cyan, "<color=#00FFFF>", "\033[96m"},
    {LogColor::Magenta, "<color=#FF00FF>", "\033[95m"},
    {LogColor::Yellow, "<color=#FFFF00>", "\033[33m"},
    {LogColor::SeaBlue, "<color=#70DB93>", "\033[32m"},
    {LogColor::Orange, "<color=#FFCC00>", "\033[93m"},
});

const ColorLook* FindLook(LogColor color) {
    for (const ColorLook& look : ColorLooks) {
        if (look.color == color) return &look;
    }
    return nullptr;
}

struct LogState {
    std::recursive_mutex lock;  // recursive: a listener of the log may log something itself
    std::optional<LogConfig> config;
    std::ofstream file;
};

LogState& State() {
    static auto* state = new LogState;
    return *state;
}

LogConfig ShippedConfig() {
    LogConfig config;
    config.enableLog = Globality::isDelogEnable;
    config.logPrefix = "";
    config.enableTime = false;
    config.logSeparate = ">";
    config.enableThreadID = false;
    config.enableSave = false;
    config.enableCover = false;
    config.saveName = "MorrinEditorDELog.txt";
    config.loggerEnum = LoggerType::Engine;
    return config;
}

std::string LocalTimeText(const char* format) {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    std::array<char, 32> text{};
    std::strftime(text.data(), text.size(), format, &local);
    return text.data();
}

std::string MillisecondText() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    std::array<char, 8> text{};
    std::snprintf(
        text.data(), text.size(), "-%03d",
        static_cast<int>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count() % 1000));
    return text.data();
}

std::string Decorated(const LogConfig& config, std::string_view message, bool withStack) {
    std::string line = config.logPrefix;
    if (config.enableTime) line += " " + LocalTimeText("%I:%M:%S") + MillisecondText();
    if (config.enableThreadID) {
        line += "  ThreadID:" + std::to_string(std::hash<std::thread::id>()(std::this_thread::get_id()));
    }
    line += " " + config.logSeparate + " ";
    line += message;
    constexpr int ownFrames = 3;
    if (withStack) line += "\nStackTrace:" + delog::StackTrace(ownFrames);
    return line;
}

std::filesystem::path LogFolder(const LogConfig& config) {
    if (!config.savePath.empty()) return config.savePath;
    return config.loggerEnum == LoggerType::Engine ? Preferences::Folder() / "DELog" : "Logs";
}

void OpenFile(LogState& state) {
    state.file = {};
    const LogConfig& config = *state.config;
    if (!config.enableSave) return;
    const std::string start = config.enableCover ? "" : LocalTimeText("%Y%m%d@%H-%M-%S");
    std::error_code ignored;  // without a file, the lines still reach the log
    std::filesystem::create_directories(LogFolder(config), ignored);
    state.file.open(LogFolder(config) / (start + config.saveName),
                    config.enableCover ? std::ios::trunc : std::ios::app);
}

void WriteToConsole(LogColor color, const std::string& line) {
    const ColorLook* look = FindLook(color);
    const std::string_view begin = look ? look->console : "", end = look ? "\033[0m" : "";
    std::printf("%s%s%s\n", begin.data(), line.c_str(), end.data());
}

}  // namespace

void delog::InitSettings(LogConfig config) {
    LogState& state = State();
    const std::lock_guard guard(state.lock);
    state.config = std::move(config);
    OpenFile(state);
}

void delog::Write(Kind kind, LogColor color, std::string_view message) {
    LogState& state = State();
    const std::lock_guard guard(state.lock);
    if (!state.config) state.config = ShippedConfig();
    const LogConfig& config = *state.config;
    if (!config.enableLog) return;

    const bool withStack = config.enableTrace && (kind == Kind::Error || kind == Kind::Trace);
    const std::string line = Decorated(config, message, withStack);
    try {
        HandOver(config.loggerEnum, kind, color, line);
        if (state.file.is_open() && !(state.file << "[L]" << line << std::endl)) state.file = {};
    } catch (const std::exception&) {
        try {
            HandOver(config.loggerEnum, Kind::Log, LogColor::None,
                     Decorated(config, "不符合format:" + line, false));
        } catch (const std::exception&) {  // nothing is left that could log this
        }
    }
}

void delog::HandOver(LoggerType logger, Kind kind, LogColor color, const std::string& line) {
    if (logger == LoggerType::Console) return WriteToConsole(color, line);
    if (kind == Kind::Warn) return LogWarning(line);
    if (kind == Kind::Error) return LogError(line);
    const ColorLook* look = FindLook(color);
    ::Log(look ? std::string(look->tag) + line + "</color>" : line);
}

void delog::PrintBytesArray(std::span<const std::uint8_t> bytes, std::string_view prefix,
                            const std::function<void(const std::string&)>& printer) {
    std::string text = std::string(prefix) + "->";
    for (std::size_t i = 0; i < bytes.size(); ++i)
        text += (i % 10 == 0 ? "\n" : "") + std::to_string(bytes[i]) + " ";
    printer ? printer(text) : Log(text);
}

std::string delog::StackTrace(int skipped) {
    std::array<void*, 64> frames{};
    const int count = backtrace(frames.data(), static_cast<int>(frames.size()));
    char** names = backtrace_symbols(frames.data(), count);
    std::string text;
    for (int i = skipped; names && i < count; ++i)
        text += std::string("\n    ") + names[i];
    std::free(names);
    return text;
}
