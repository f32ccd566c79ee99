#pragma once

#include <concepts>
#include <cstdint>
#include <span>

#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

/// A bit for each `ObjectLayer`.
using LayerMask = std::uint32_t;
constexpr LayerMask AllLayers = ~LayerMask{0};
constexpr LayerMask MaskOf(std::same_as<ObjectLayer> auto... layers) {
    return ((LayerMask{1} << static_cast<int>(layers)) | ... | LayerMask{0});
}

/// What a query found.
struct PhysicsHit {
    /// False as soon as the thing is destroyed or goes back to its pool: an earlier hit may have done that.
    Ref<Collider> collider;
    /// Where it was touched; for overlaps, the collider's point nearest to the middle of the query.
    Vec2 point;
    /// Away from the collider; zero when the query began within it.
    Vec2 normal;
    /// A cast's way to the touch; for overlaps, from the middle of the query to `point`.
    float distance = 0.0f;
};

/// Every call has a result of its own, valid until the end of the frame: hits cause deaths, which query
/// again.
using PhysicsHits = std::span<const PhysicsHit>;

/// Finds the enabled colliders of active objects, triggers too, where they are now, also while the game is
/// paused. Nearest first; equally near ones in the order in which their lives began. A cast also finds what
/// it begins in, at distance 0, and one without length is the overlap.
namespace Physics {

PhysicsHits CastRay(Vec2 from, Vec2 direction, float distance, LayerMask mask = AllLayers);
PhysicsHits CastCircle(Vec2 center, float radius, Vec2 direction, float distance, LayerMask mask = AllLayers);
/// The box is turned by degrees, anticlockwise.
PhysicsHits CastBox(Vec2 center, Vec2 size, float degrees, Vec2 direction, float distance,
                    LayerMask mask = AllLayers);
PhysicsHits OverlapPoint(Vec2 point, LayerMask mask = AllLayers);
PhysicsHits OverlapCircle(Vec2 center, float radius, LayerMask mask = AllLayers);
PhysicsHits OverlapBox(Vec2 center, Vec2 size, float degrees, LayerMask mask = AllLayers);

// For the frame loop.

/// Moves the bodies by one step of that many game seconds.
void Step(float gameSeconds);
/// Tells both sides what began, goes on or ended to touch in the last step. Callbacks may destroy anything.
void DeliverContacts();
/// Moves the objects of smooth bodies to where they are between two steps.
void Smooth(float sinceStep);
/// The results of this frame's queries are gone.
void EndFrame();

}  // namespace Physics
