#pragma once

#include <functional>
#include <string_view>

enum class LogLevel { Info, Warning, Error };

/// One line to the standard error stream. Errors are faults that somebody should mend; a test that did not
/// expect one fails.
void Log(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

/// Whoever wants to see every line as well (tests, the log file). An empty function listens no more.
void SetLogListener(std::function<void(LogLevel, std::string_view)> listener);
/// Lines below this level are neither printed nor passed on.
void SetLogLevel(LogLevel lowest);
