#pragma once

#include "battle/map/waves/StageWaveData.h"

/// Writes generated waves as text that a designer can read.
namespace WavePreview {

std::string TextOf(const std::vector<UnitType>& drawn, const StageWaveData& stage);

}  // namespace WavePreview
