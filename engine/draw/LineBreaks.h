#pragma once

#include <cstddef>
#include <span>

#include "engine/draw/TextMarkup.h"

/// Where a line may end. Chinese breaks between nearly any two characters. So may Japanese, but it is easier
/// to read when each line begins with a word.
enum class LineBreak { None, WithinWord, BeforeWord };

LineBreak FindLineBreakBefore(std::span<const MarkedCharacter> text, std::size_t index, bool isJapanese);
/// Returns whether a character is seen as a gap. At the end of a line it takes no room.
bool IsBlank(char32_t character);
