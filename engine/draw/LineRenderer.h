#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"

/// A band through some points: ropes, beams, the arc of a swung axe.
class LineRenderer : public Renderer {
public:
    RecycledVector<Vec2> points;
    bool isLocal = false;  // points are in the object's own units instead of the world's
    float width = 0.1f;
    Curve widthCurve;                // factor of the width, from the first point to the last
    Gradient color;                  // from the first point to the last
    const Sprite* sprite = nullptr;  // its longer side runs along the line; null: plain colour
    float tileLength = 0.0f;         // length of one picture; 0: one picture over the whole line
    float offset = 0.0f;             // moves the picture along the line; 1: by its whole length
    bool isAdditive = false;

    void SetEnds(Vec2 from, Vec2 to) { points.assign({from, to}); }
    void Draw(DrawList& list) override;

    DERIVED_FIELDS(LineRenderer, Renderer, points, isLocal, width, widthCurve, color, sprite, tileLength,
                   offset, isAdditive);
};
REGISTER_COMPONENT(LineRenderer);
