#pragma once

#include <string>
#include <string_view>

/// Breaks JSON into lines, so that people can read a file, and see in its history what has changed: each
/// member that lies in no list has a line of its own, and so has each element of an outer list, such as a row
/// of a map or a wave. Lists of numbers stay in theirs.
namespace JsonLines {

enum class Style { Compact, Indented };

std::string Write(std::string_view json, Style style);

}  // namespace JsonLines
