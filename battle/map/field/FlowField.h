#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "battle/map/field/RouteInfo.h"
#include "engine/base/Math.h"

class Field;
struct Terrain;

/// The way to a route's finish from every cell, for walking and for flying units. Units ask for it by their
/// position. The ways lead around barricades. Where no way is left there is no direction, and units turn to
/// the route of the barricades.
class FlowField {
public:
    static constexpr int Unreachable = 1'000'000'000;
    static constexpr std::uint8_t NoDirection = 8;

    /// The route must be in the field's table. Without `useAir` there are only ways for walking units.
    FlowField(int routeIndex, Field& field, bool useAir);

    /// Must be called when the grid has changed its size.
    void ResetFieldTiles();
    /// Reckons what the way from each cell costs; then `UpdateFlowField` makes directions of it.
    void UpdateTerrain();
    void UpdateFlowField();
    /// Does both, for the boss route.
    void MakeBoosFlowField();

    /// Returns a direction of `MapConstants`, or `NoDirection`, also outside the grid.
    std::uint8_t GetFlowVector(bool isFlying, float x, float y) const;
    std::uint8_t GetFlowVector(bool isFlying, int row, int col) const;
    /// Returns the middle of the next cell, or of this one when there is no direction; nullopt outside the
    /// grid.
    std::optional<Vec2> GetExactTargetPoint(bool isFlying, float x, float y) const;
    /// Returns the farthest point of the way that can be reached in a straight line; nullopt where there is
    /// no way. Before the battle is `delayTime` game seconds old, nothing new is reckoned: it returns what
    /// was found for this cell before.
    std::optional<Vec2> GetTargetPoint(bool isFlying, float x, float y, float delayTime);
    /// Finds the same point for walking units, always from the ground as it is now.
    std::optional<Vec2> LookAhead(int row, int col) const;
    /// Returns what the way from the cell costs walking units.
    int GetIntegrationValue(int row, int col) const;
    bool IsTilePositionValid(int row, int col) const;
    const RouteInfo& Route() const { return route; }

    bool Enabled = true;
    bool isStale = false;  // must be found anew before its next use; only for ways to single tiles
    const int RouteIndex;

private:
    struct SmoothedFlow {
        std::optional<Vec2> target;  // column and row
        int generation = -1;         // `Field::FlowFieldUniqueIndex` when it was found
    };
    // The lists are in the order of `Terrain::PlaceOf`.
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
