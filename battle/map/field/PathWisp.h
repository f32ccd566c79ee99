#pragma once

#include <vector>

#include "battle/map/MapFollower.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

class Field;
class Tile;
class TrailRenderer;

/// Decides how fast the light runs.
enum class PathWispType { Normal, Highlight, Fast, Flying, FlyingHighlight };

/// A small light that runs along a route, to show where enemies will walk. It also runs while the game is
/// paused, and disappears when it has arrived.
class PathWisp final : public Component, public MapFollower {
public:
    /// `isFlying`: it shows the way of flying units.
    void Init(Field& battlefield, const Tile& start, int route, PathWispType type, bool isFlying);

    void OnFrame() override;
    void FollowMap(const ShiftAt& shiftAt) override;

private:
    void FindPath(const Tile& start, int route, bool isFlying);

    Field* field = nullptr;
    TrailRenderer* trail = nullptr;
    std::vector<Vec2> path;
    std::size_t next = 1;      // the point that it runs to
    float speed = 0.0f;        // world units a second
    float secondsLeft = 0.3f;  // after its arrival, so that its trail can fade

    FIELDS(PathWisp);
};
REGISTER_COMPONENT(PathWisp);
