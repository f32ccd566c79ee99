#pragma once

#include <set>
#include <string>

#include "engine/scene/Object.h"

/// Finds what a player would notice as wrong on the page as it is now. Each fault is a line:
///  - a text that is larger than its box, juts off the screen, or still shows a "{0}";
///  - capitals of less than 16 pixels on a page 1080 wide, and names that are smaller than in another row;
///  - a button that lies off the screen or under something else, however its lists are scrolled.
/// Buttons behind the dark area of one of the page's own windows don't count. The page's lists are left
/// scrolled.
std::set<std::string> FindPageFaults(const Object& page);
