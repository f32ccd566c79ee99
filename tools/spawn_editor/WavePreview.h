#pragma once

#include "battle/map/waves/StageWaveData.h"

/// Built waves as a designer reads them.
namespace WavePreview {

std::string TextOf(const std::vector<UnitType>& drawn, const StageWaveData& stage);

}  // namespace WavePreview
