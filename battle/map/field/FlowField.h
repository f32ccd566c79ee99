#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "battle/map/field/RouteInfo.h"
#include "engine/base/Math.h"

class Field;
struct Terrain;

/// The way to a route's finish from every cell, for those who walk and those who fly. Units ask it by their
/// position. The ways lead around barricades; where none is left, there is no direction, and units turn to
/// the route of the barricades.
class FlowField {
public:
    static constexpr int Unreachable = 1'000'000'000;
    static constexpr std::uint8_t NoDirection = 8;

    /// The route must be in the field's table. Without `useAir` there are only those who walk.
    FlowField(int routeIndex, Field& field, bool useAir);

    /// After the grid has changed its size.
    void ResetFieldTiles();
    /// What the way costs from each cell; then `UpdateFlowField` makes directions of it.
    void UpdateTerrain();
    void UpdateFlowField();
    /// Both, for the boss route.
    void MakeBoosFlowField();

    /// A direction of `MapConstants`, or `NoDirection`; this one also off the grid.
    std::uint8_t GetFlowVector(bool isFlying, float x, float y) const;
    std::uint8_t GetFlowVector(bool isFlying, int row, int col) const;
    /// The middle of the next cell, or of this one when there is no direction. None off the grid.
    std::optional<Vec2> GetExactTargetPoint(bool isFlying, float x, float y) const;
    /// The farthest point of the way that can be reached in a straight line. None where there is no way.
    /// Before the battle is `delayTime` game seconds old, only what somebody else has asked here already.
    std::optional<Vec2> GetTargetPoint(bool isFlying, float x, float y, float delayTime);
    /// The same for those who walk, as the ground is now.
    std::optional<Vec2> LookAhead(int row, int col) const;
    /// What the way costs those who walk.
    int GetIntegrationValue(int row, int col) const;
    bool IsTilePositionValid(int row, int col) const;
    const RouteInfo& Route() const { return route; }

    bool Enabled = true;
    bool isStale = false;  // the ground has changed since; only ways to single tiles wait like this
    const int RouteIndex;

private:
    struct SmoothedFlow {
        std::optional<Vec2> target;  // column and row
        int generation = -1;         // of the terrain that it was found on
    };
    // By Terrain::PlaceOf.
    struct Layer {
        std::vector<int> costs;
        std::vector<std::uint8_t> directions;
        std::vector<SmoothedFlow> smoothed;
    };

    Layer& LayerOf(bool isFlying) { return layers[isFlying ? layers.size() - 1 : 0]; }
    const Layer& LayerOf(bool isFlying) const { return layers[isFlying ? layers.size() - 1 : 0]; }
    void MakeIntegrationField(std::size_t layer);
    void MakeFlowField(std::size_t layer);
    void MarkEnds(std::size_t layer);
    int StepCost(const Terrain& terrain, std::size_t place) const;
    std::optional<Vec2> CalcSmoothedFlowField(const Layer& layer, int row, int col) const;
    bool IsLineClear(const Layer& layer, int fromRow, int fromCol, int toRow, int toCol) const;

    Field& field;
    const RouteInfo& route;
    std::vector<Layer> layers;
};
