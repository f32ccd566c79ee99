#pragma once

#include <functional>
#include <string_view>

enum class LogLevel { Info, Warning, Error };

/// Write one line to the standard error stream. An error is a fault that somebody should mend; a test that
/// didn't expect one fails.
void Log(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

/// Sets a function that gets every line as well, as tests and the log file need it. An empty function ends
/// that.
void SetLogListener(std::function<void(LogLevel, std::string_view)> listener);
/// Sets the lowest level that is printed and passed on.
void SetLogLevel(LogLevel lowest);
