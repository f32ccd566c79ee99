#pragma once

#include <string>

#include "data/GameTypes.h"

#include <string_view>

/// As analytics know it, and as its template is called.
std::string_view SkillNameOf(SkillType skill);
