#pragma once

#include <vector>

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

class Field;
class Tile;
class TrailRenderer;

/// A small light that runs along a route, to show where enemies will walk. It runs while the game is paused,
/// and goes when it has arrived.
class PathWisp final : public Component {
public:
    // World units a second; without one of them about 2.
    static constexpr float HighlightSpeed = 6.0f;
    static constexpr float FastSpeed = 12.0f;

    void Init(Field& battlefield, const Tile& start, int route, float speed);

    void OnFrame() override;

private:
    void FindPath(const Tile& start, int route);

    Field* field = nullptr;
    TrailRenderer* trail = nullptr;
    std::vector<Vec2> path;
    std::size_t next = 1;  // point that it runs to
    float speed = 0.0f;
    float secondsLeft = 0.3f;  // after it has arrived, for its trail
};

template <class Visitor>
void Describe(Visitor&, PathWisp&) {}
REGISTER_COMPONENT(PathWisp);
