#pragma once

#include <cstdint>
#include <vector>

#include "data/GameTypes.h"

namespace Map {

/// Draws the kinds of units of a level whose file names none: from the tiers in `settings` (unit rows) that
/// are open at that difficulty, and a few from the last list, which is always open. The same seed gives the
/// same kinds.
std::vector<UnitType> GenerateAllowedUnitTypesBySettings(float df, std::uint32_t randomSeed,
                                                         const std::vector<std::vector<int>>& settings,
                                                         const std::vector<float>& dfs);

}  // namespace Map
