#pragma once

#include <string>

#include "data/GameTypes.h"

#include <string_view>

/// Gives the skill's name in analytics, which is also the name of its object template.
std::string_view SkillNameOf(SkillType skill);
