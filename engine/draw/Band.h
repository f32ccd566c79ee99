#pragma once

#include <span>

#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/draw/DrawList.h"

/// A strip along a way, whose width and colour may change: lines and trails are drawn with it.
struct Band {
    float width = 0.1f;
    const Curve* widthCurve = nullptr;
    const Gradient* color = nullptr;
    const Sprite* sprite = nullptr;  // its longer side lies along the way, its right or upper end ahead
    float tileLength = 0.0f;         // world units; 0: one picture over the whole way
    float offset = 0.0f;             // how far the pictures are moved along the way; 1: by one picture
    bool isAdditive = false;

    /// Draws the band. The way is in world units.
    void Draw(DrawList& list, std::span<const Vec2> way) const;
};
