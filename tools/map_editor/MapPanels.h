#pragma once

#include "tools/editors/RowList.h"
#include "tools/map_editor/MapEdits.h"

/// How the lists of the map editor show what is on a map. Their rows are in content/pages/editors.
namespace MapPanels {

extern const RowKind<MovingPlatformData> MovingPlatformEdit;
extern const RowKind<HeavyPlatformData> HeavyPlatformEdit;
extern const RowKind<RailData> RailwayStationEdit;
extern const RowKind<WeightConfig> WeightEdit;
extern const RowKind<SpawnConfig> StartPointEdit;
extern const RowKind<EndPointConfig> EndPointEdit;
extern const RowKind<PrebuiltTrapData> PreTrapEdit;
/// Decorations that are only a picture or a template.
extern const RowKind<DecorationData> DecorationsEdit;
/// Decorations that release something when they are destroyed.
extern const RowKind<DecorationData> Decorations2Edit;

bool IsEventDecoration(const DecorationData& decoration);

}  // namespace MapPanels
