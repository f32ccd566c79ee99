#pragma once

#include <set>
#include <string>

#include "engine/scene/Object.h"

/// What a player would find wrong with a page as it stands now, a line for each fault:
///  - a text that is larger than its box, juts off the screen, or still shows a "{0}";
///  - a button that lies off the screen or under something else, however its lists are scrolled.
/// Buttons behind the dark of one of the page's own windows don't count.
/// Lists are left scrolled.
std::set<std::string> FindPageFaults(const Object& page);
