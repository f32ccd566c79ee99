#pragma once

#include <vector>

#include "battle/map/format/MapDataStruct.h"
#include "engine/scene/Object.h"

class Field;
class SpriteRenderer;
class TileBase;

/// Cells of the grid that are floor and lava in turn. Only their type changes: units can always walk there,
/// but nothing can be built while the platform is down.
class HeavyPlatform final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::MovingFloors;

    /// Returns why no platform can be built from the record; empty when one can.
    static std::string_view FindFault(const Field& field, const HeavyPlatformData& data);
    void Init(Field& field, const HeavyPlatformData& data);

    void OnLateFrame() override;

private:
    /// Returns the platform's cells, with null for those outside the grid. The record's lines are columns of
    /// the grid, from the bottom up.
    static std::vector<TileBase*> CellsOf(const Field& field, const HeavyPlatformData& data);
    void Switch();

    std::vector<Ref<TileBase>> tiles;
    std::vector<Ref<SpriteRenderer>> pieces;
    float upTime = 0.0f;  // seconds, like the next two
    float downTime = 0.0f;
    float timer = 0.0f;
    float height = 1.0f;  // as it is shown: 0 sunk, 1 up
    bool isUp = true;
};
