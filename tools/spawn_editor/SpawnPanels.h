#pragma once

#include "battle/map/waves/AllowedUnitSetting.h"
#include "battle/map/waves/StageWaveData.h"
#include "tools/editors/RowList.h"

/// Units that open together, and the difficulty that opens the next group.
struct UnitGroup {
    std::vector<int> ids;
    int threshold = 0;
};

/// How the lists of the spawn editor show settings and waves. Every field names a unit by its row.
namespace SpawnPanels {

extern const RowKind<UnitGroup> UnitTypesEdit;
extern const RowKind<AllowedUnitMinMax> MinMaxEdit;
extern const RowKind<AllowedElitistUnit> ElitistEdit;
extern const RowKind<UnitType> AllowedUnitEdit;
extern const RowKind<WaveData> WavesEdit;

}  // namespace SpawnPanels
