#include "battle/units/UnitStance.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "battle/map/tiles/GateWay.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

namespace {

// ---- In a crowd

constexpr Vec2 LargestAside{0.28f, 0.16f};  // across a way up or down, and across one to the side
constexpr float ShoulderRoom = 0.3f;        // from a figure's middle to a wall beside it
constexpr float SideStepSpeed = 0.6f;

constexpr float SlowPace = 0.65f;   // share of the usual speed
constexpr float CrowdWidth = 1.5f;  // of those who are slowed, and so come close to each other
constexpr float ElbowRoom = 0.18f;  // what is left of the shoulder room in a crowd

/// Returns -1 to 1. Those who follow each other keep to different sides, and not all equally far.
float NextSide() {
    constexpr std::array<float, 6> Sides = {1.0f, -0.8f, 0.7f, -1.0f, 0.8f, -0.7f};
    static std::size_t next = 0;
    return Sides[next++ % Sides.size()];
}

/// Lets a crowd go in three files instead of two.
float FileInCrowd(float side) {
    constexpr float Middle = 0.75f;
    return std::abs(side) < Middle ? 0.0f : std::copysign(CrowdWidth, side);
}

bool KeepsAside(const Unit& unit, const TileBase& tile) {
    return unit.GetCampType() == CampType::Enemy && !unit.IsBoss() && !unit.HasTarget() &&
           !tile.IsStartingPoint && !tile.IsNearFinishPoint;
}

Vec2 FindAside(const Unit& unit, const TileBase& tile, Vec2 velocity, float side) {
    if (!KeepsAside(unit, tile)) return {};
    const bool goesSideways = std::abs(velocity.x) > std::abs(velocity.y);
    const Vec2 across = goesSideways ? Vec2{0.0f, 1.0f} : Vec2{1.0f, 0.0f};
    const bool isCrowded = unit.MoveSpeed() < SlowPace * unit.unitData.originMoveSpeed;
    const float shoulders = isCrowded ? ElbowRoom : ShoulderRoom;
    const auto roomTo = [&](std::size_t direction) {
        const TileBase* next = tile.ConnectedTiles[direction];
        const bool isOpen = next && next->IsPassable;
        return MapConstants::TileHalfSize + (isOpen ? shoulders : -shoulders);
    };
    const float place = Dot(unit.GetObject().LocalPosition() - tile.LocalPosition(), across);
    const float wanted = place + (isCrowded ? FileInCrowd(side) : side) * Dot(LargestAside, across);
    return across * (std::clamp(wanted, -roomTo(goesSideways ? 6 : 4), roomTo(goesSideways ? 2 : 0)) - place);
}

// ---- In a gate

constexpr float Threshold = MapConstants::TileHalfSize;  // from the gate's middle
constexpr float GrownUp = 1.0f;                          // where a figure has its full size again
constexpr float AppearingSeconds = 0.3f;
constexpr float FromHeadToTop = 0.1f;

/// Returns the gate in or before which the tile lies; null elsewhere.
const TileBase* GateOf(const TileBase& tile) {
    if (tile.IsStartingPoint) return &tile;
    if (!tile.IsNearStart) return nullptr;
    for (const std::size_t side : {0u, 2u, 4u, 6u}) {
        const TileBase* gate = tile.ConnectedTiles[side];
        if (gate && gate->IsStartingPoint && gate->ConnectedTiles[GateWay(*gate).direction] == &tile)
            return gate;
    }
    return nullptr;
}

/// Fits a figure into the mouth, whose floor rises towards the back.
void FitIntoGate(Puppet::Stance& stance, const TileBase& gate, Vec2 place, float height) {
    constexpr float OpeningBehind = 0.5f, Opening = 0.85f, OpeningSideways = 0.7f;
    constexpr float Floor = 0.3f;  // how far below the gate's middle its floor begins
    const GateWay way(gate);
    const float depth = Dot(place - gate.LocalPosition(), way.out);
    if (depth >= GrownUp) return;
    const float inside = Clamp01(depth / Threshold);
    const float outside = Clamp01((depth - Threshold) / (GrownUp - Threshold));
    const bool opensSideways = way.out.y == 0.0f;
    const float room = opensSideways ? OpeningSideways : Lerp(OpeningBehind, Opening, inside);
    stance.size = Lerp(std::min(room / height, 1.0f), 1.0f, outside);
    if (opensSideways) stance.aside.y -= Floor * (1.0f - outside);
    if (way.out.y < 0.0f) stance.aside.y -= Floor * (1.0f - inside);
    const float light = Lerp(0.2f, 1.0f, inside);
    stance.light = {light, light, light, 1.0f};
}

}  // namespace

void UnitStance::Update(Unit& unit, const TileBase& tile, Vec2 velocity) {
    if (side == 0.0f) {
        side = NextSide();
        seen = tile.IsStartingPoint ? 0.0f : 1.0f;
    }
    aside = MoveTowards(aside, FindAside(unit, tile, velocity, side), SideStepSpeed * Time().delta);
    seen = std::min(seen + Time().delta / AppearingSeconds, 1.0f);

    Puppet::Stance stance;
    stance.aside = aside;
    if (const TileBase* gate = GateOf(tile)) {
        const float height = unit.stateSystem->HeadPosition().y - unit.RootPosition().y + FromHeadToTop;
        FitIntoGate(stance, *gate, unit.GetObject().LocalPosition(), height);
    }
    const float light = std::min(seen * 3.0f, 1.0f);
    stance.light = stance.light * Color{seen, seen, seen, light};
    unit.skeletonAnimation->stance = stance;
    if (unit.hpBar) unit.hpBar->Follow(stance.aside);
}
