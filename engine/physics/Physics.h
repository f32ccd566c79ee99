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
    /// Turns false when the thing is destroyed or goes back to its pool, which may happen while earlier hits
    /// are handled.
    Ref<Collider> collider;
    /// Where a cast touched the collider; for overlaps, the collider's point nearest to the middle of the
    /// query.
    Vec2 point;
    /// Points away from the collider; zero when the query began within it.
    Vec2 normal;
    /// How far a cast went until it touched; for overlaps, the distance from the middle of the query to
    /// `point`.
    float distance = 0.0f;
};

/// The hits of one query, valid until the end of the frame. Later queries don't overwrite them, because
/// handling a hit may lead to another query.
using PhysicsHits = std::span<const PhysicsHit>;

/// These queries find the enabled colliders of active objects, triggers too, where they are now, also while
/// the game is paused. The nearest come first, and equally near ones in the order in which their lives began.
/// A cast also finds what it begins in, at distance 0. One without length is the same as an overlap.
namespace Physics {

PhysicsHits CastRay(Vec2 from, Vec2 direction, float distance, LayerMask mask = AllLayers);
PhysicsHits CastCircle(Vec2 center, float radius, Vec2 direction, float distance, LayerMask mask = AllLayers);
/// The box is turned by `degrees`, anticlockwise.
PhysicsHits CastBox(Vec2 center, Vec2 size, float degrees, Vec2 direction, float distance,
                    LayerMask mask = AllLayers);
PhysicsHits OverlapPoint(Vec2 point, LayerMask mask = AllLayers);
PhysicsHits OverlapCircle(Vec2 center, float radius, LayerMask mask = AllLayers);
PhysicsHits OverlapBox(Vec2 center, Vec2 size, float degrees, LayerMask mask = AllLayers);

// The rest is for the frame loop.

/// Moves the bodies by one step of that many game seconds.
void Step(float gameSeconds);
/// Tells both sides of every contact that began, lasted or ended in the last step. They may destroy anything.
void DeliverContacts();
/// Moves the objects of smooth bodies to where they are between two steps.
void Smooth(float sinceStep);
/// Discards the results of this frame's queries.
void EndFrame();

}  // namespace Physics
