/*
 * Sends each line that reaches the lowest level to the standard error stream, then to the listener
 * if one is set. The level and the listener are shared by the whole program and have no lock.
 */
#include "engine/base/Log.h"

#include <cstdio>
#include <utility>

namespace {

struct LogState {
    std::function<void(LogLevel, std::string_view)> listener;
    LogLevel lowest = LogLevel::Info;
};

LogState& State() {
    // Never deleted, so destructors that run at the program's end can still log.
    static LogState* state = new LogState;
    return *state;
}

void Write(LogLevel level, std::string_view prefix, std::string_view text) {
    if (level < State().lowest) return;
    std::fprintf(stderr, "%.*s%.*s\n", static_cast<int>(prefix.size()), prefix.data(),
                 static_cast<int>(text.size()), text.data());
    // The listener gets the level and the text without the prefix.
    if (State().listener) State().listener(level, text);
}

}  // namespace

void Log(std::string_view text) {
    Write(LogLevel::Info, "", text);
}
void LogWarning(std::string_view text) {
    Write(LogLevel::Warning, "warning: ", text);
}
void LogError(std::string_view text) {
    Write(LogLevel::Error, "error: ", text);
}

void SetLogListener(std::function<void(LogLevel, std::string_view)> listener) {
    State().listener = std::move(listener);
}
void SetLogLevel(LogLevel lowest) {
    State().lowest = lowest;
}
