#pragma once

#include <optional>
#include <string>
#include <string_view>

// Reads and writes values by path, such as "GameManager.heart": the name of a registered root, then the names
// of fields. For people and scripts that look into the running game.

std::optional<std::string> ReadNamedValue(std::string_view path);
/// Returns false when there is no such value, or the text is no value of its type.
bool WriteNamedValue(std::string_view path, std::string_view text);
