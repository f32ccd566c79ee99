#pragma once

#include "battle/map/waves/StageWaveData.h"

/// Built waves as a designer reads them.
namespace WavePreview {

/// How many of each kind, in the order in which they first come. The boss isn't among them.
std::vector<std::pair<UnitType, std::int64_t>> UnitsOf(const WaveData& wave);
std::string TextOf(const std::vector<UnitType>& drawn, const StageWaveData& stage);

}  // namespace WavePreview
