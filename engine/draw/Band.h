#pragma once

#include <span>

#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/draw/DrawList.h"

/// A strip of changing width and colour along a way: what lines and trails draw.
struct Band {
    float width = 0.1f;
    const Curve* widthCurve = nullptr;
    const Gradient* color = nullptr;
    const Sprite* sprite = nullptr;  // lies along the way with its longer side, its right or upper end ahead
    float tileLength = 0.0f;         // 0: one picture over the whole way
    float offset = 0.0f;             // pictures
    bool isAdditive = false;

    /// The way is in world units.
    void Draw(DrawList& list, std::span<const Vec2> way) const;
};
