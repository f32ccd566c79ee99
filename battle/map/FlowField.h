#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "battle/map/Grid.h"
#include "battle/map/RouteInfo.h"
#include "engine/base/Math.h"

class Field;

/// The way to a route's finish from every cell, for those who walk and those who fly. Units ask it by their
/// position. Their ways lead around barricades; where none is left, there is no direction, and units turn to
/// the route of the barricades.
class FlowField {
public:
    static constexpr int Unreachable = 1'000'000'000;
    static constexpr std::uint8_t NoDirection = 8;

    /// The route must be in the field's table. Without `useAir` it has a ground layer only.
    FlowField(int routeIndex, Field& field, bool useAir);

    /// After the grid has changed its size.
    void ResetFieldTiles();
    /// The cost of the way from each cell; then `UpdateFlowField` makes directions of it.
    void UpdateTerrain();
    void UpdateFlowField();
    /// Both, for the boss route.
    void MakeBoosFlowField();

    /// A direction of `MapConstants`, or `NoDirection`; also off the grid.
    std::uint8_t GetFlowVector(bool isFlying, float x, float y) const;
    std::uint8_t GetFlowVector(bool isFlying, int row, int col) const;
    /// The middle of the next cell, or of this one when there is no direction. None off the grid.
    std::optional<Vec2> GetExactTargetPoint(bool isFlying, float x, float y) const;
    /// The farthest point of the way that can be reached in a straight line. None where there is no way, and
    /// before the battle is `delayTime` game seconds old, unless somebody has asked here already.
    std::optional<Vec2> GetTargetPoint(bool isFlying, float x, float y, float delayTime);
    /// What the way costs on the ground.
    int GetIntegrationValue(int row, int col) const;
    bool IsTilePositionValid(int row, int col) const { return layers[0].directions.Has(row, col); }
    const RouteInfo& Route() const;

    bool Enabled = true;
    const int RouteIndex;

private:
    struct SmoothedFlow {
        std::optional<Vec2> target;  // column and row
        int generation = -1;         // of the terrain
    };
    struct Layer {
        Grid<int> costs;
        Grid<std::uint8_t> directions;
        Grid<SmoothedFlow> smoothed;
    };

    void MakeIntegrationField(int layer);
    void MakeFlowField(int layer);
    std::uint8_t CalcFlowVector(int layer, int row, int col) const;

    Field& field;
    std::vector<Layer> layers;  // ground, air
};
