#pragma once

#include <cstdint>
#include <span>

#include "engine/base/Math.h"
#include "engine/draw/Sprite.h"

/// How a picture is tinted. All of it travels with the vertices, so that it costs no extra batch.
struct Paint {
    Color color;
    float gray = 0.0f;      // 1: without colour, as a button that can't be pressed
    float flash = 0.0f;     // 1: white, as a figure that was just hit
    bool isAdditive = false;  // light instead of paint
};

struct Vertex {
    Vec2 position;  // world
    Vec2 uv;
    Color color;
};

/// What is to be drawn this frame, in painting order; one for all renderers.
class DrawList {
public:
    /// The drawing's pivot lies at the origin of `place`; one pixel of the drawing is one unit of `place`.
    void Add(const Sprite* sprite, const Affine& place, const Paint& paint = {});
    /// Stretched into `box`; nine-sliced where the picture has borders.
    void AddStretched(const Sprite* sprite, const Affine& place, const Rect& box, const Paint& paint = {});
    /// Any mesh; indices count from the first of `vertices`. No texture: plain colours.
    void AddMesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const std::uint16_t> indices,
                 const Paint& paint = {});
    /// Until the matching PopClip only what lies inside the box (world units) shows; clips narrow each other.
    void PushClip(const Rect& box);
    void PopClip();

private:
    friend class Batcher;
};
