#pragma once

#include <array>

#include "engine/draw/Renderer.h"

/// The range of a trap, shown while the player looks at the trap.
class Rectangle final : public Renderer {
public:
    Rectangle() {
        sortingLayer = SortingLayer::Shadow;
        sortingOrder = 100;
    }

    std::array<Vec2, 4> corners;  // in the world, one after another

    void OnEnable() override;
    void Draw(DrawList& list) override;

private:
    double shownAt = 0.0;
};
