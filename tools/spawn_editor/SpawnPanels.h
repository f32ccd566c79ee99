#pragma once

#include "battle/map/waves/AllowedUnitSetting.h"
#include "battle/map/waves/StageWaveData.h"
#include "tools/editors/RowList.h"

/// A group of units that are allowed together, and the difficulty at which the next group is allowed too.
struct UnitGroup {
    std::vector<int> ids;
    int threshold = 0;
};

/// How the lists of the spawn editor show settings and waves. All fields use the unit's id in `UnitSheet`.
namespace SpawnPanels {

extern const RowKind<UnitGroup> UnitTypesEdit;
extern const RowKind<AllowedUnitMinMax> MinMaxEdit;
extern const RowKind<AllowedElitistUnit> ElitistEdit;
extern const RowKind<UnitType> AllowedUnitEdit;
extern const RowKind<WaveData> WavesEdit;

}  // namespace SpawnPanels
