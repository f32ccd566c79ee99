#pragma once

#include <optional>
#include <string>
#include <string_view>

// Values by path, such as "GameManager.heart": the name of a registered root, then names of its Describe
// lists. For people and scripts that look into the running game.

std::optional<std::string> ReadNamedValue(std::string_view path);
/// False when there is no such value, or the text means none of its kind.
bool WriteNamedValue(std::string_view path, std::string_view text);
