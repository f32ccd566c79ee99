#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"

/// Draws a band behind a moving object.
class TrailRenderer final : public Renderer {
public:
    static constexpr LatePhase Late = LatePhase::Camera;  // after everything that moves the object

    float seconds = 0.5f;  // how long each piece of the band stays, in game seconds
    float width = 0.1f;
    Curve widthCurve{{{0.0f, 1.0f}, {1.0f, 0.0f}}};  // a factor of the width, from the object to the end
    Gradient color{{{0.0f, Color{}}, {1.0f, Color{}.WithAlpha(0.0f)}}};  // from the object to the end
    const Sprite* sprite = nullptr;
    bool isAdditive = false;

    /// Forgets where the object was. Call it when the object was put somewhere else.
    void Clear() { track.clear(); }

    void Draw(DrawList& list) override;
    void OnEnable() override;
    void OnLateFrame() override;

private:
    struct Step {
        Vec2 position;
        double time;
    };
    RecycledVector<Step> track;  // the oldest first

    DERIVED_FIELDS(TrailRenderer, Renderer, seconds, width, widthCurve, color, sprite, isAdditive);
};
REGISTER_COMPONENT(TrailRenderer);
