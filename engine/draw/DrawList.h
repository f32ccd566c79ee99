#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Sprite.h"

struct Glyph;

/// How a picture is tinted. All of it travels with the vertices, so that it costs no extra batch.
struct Paint {
    Color color;
    float gray = 0.0f;        // 1: without colour, as a button that can't be pressed
    float flash = 0.0f;       // 1: white, as a figure that was just hit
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
    /// The drawing's pivot lies at the origin of `place`; one pixel of the drawing is one unit of `place`. No
    /// sprite: a pink square that nobody overlooks.
    void Add(const Sprite* sprite, const Affine& place, const Paint& paint = {});
    /// Stretched into `box`; nine-sliced where the picture has borders. No sprite: plain colour.
    void AddStretched(const Sprite* sprite, const Affine& place, const Rect& box, const Paint& paint = {});
    /// Repeated from the lower left corner of `box`.
    void AddTiled(const Sprite* sprite, const Affine& place, const Rect& box, const Paint& paint = {});
    /// Any mesh; indices count from the first of `vertices`. No texture: plain colours.
    void AddMesh(const Texture* texture, std::span<const Vertex> vertices,
                 std::span<const std::uint16_t> indices, const Paint& paint = {});
    /// A letter with its pen at `pen`, `size` units high. `fattened` moves its outline outwards by so many
    /// units: a large one in ink below, a small one above make lettering with an edge.
    void AddGlyph(const Glyph& glyph, const Affine& place, Vec2 pen, float size, float fattened,
                  const Paint& paint);

    /// Multiplied into all that follows, until it is set again: a window that fades takes everything along.
    void SetAround(const Paint& paint) { around = paint; }

    /// Until the matching PopClip only what lies inside the box (world units) shows; clips narrow each other.
    void PushClip(const Rect& box);
    void PopClip();
    /// Nothing of the box would show.
    bool IsClippedAway(const Rect& box) const;

    /// Moves what was added since `PointCount` gave `firstPoint`.
    void MoveSince(std::size_t firstPoint, const Affine& move);
    std::size_t PointCount() const { return points.size(); }

    /// Empties the list. Letters are sharpest when the list knows how many pixels a world unit takes.
    void Begin(float pixelsPerUnit);
    /// World units that one pixel of the screen takes.
    float PixelSize() const { return 1.0f / pixelsPerUnit; }
    std::size_t TriangleCount() const { return indices.size() / 3; }

private:
    friend class Batcher;

    /// What the graphics card reads. A picture's alpha, or a letter's distance to its outline, comes from one
    /// channel of the page; `edge` and `sharpness` turn it into a share of covered pixel.
    struct Point {
        Vec2 position;
        Vec2 uv;                // of the page
        std::uint8_t color[4];  // multiplied by alpha; alpha 0 adds light
        std::uint8_t page;
        std::uint8_t channel;
        std::uint8_t gray;
        std::uint8_t flash;
        std::uint16_t edge;
        std::uint16_t sharpness;
    };

    Color Toned(const Paint& paint) const;
    Point Look(const Texture* texture, const Paint& paint) const;
    void AddBox(const Affine& place, const Rect& box, Vec2 uvMin, Vec2 uvMax, const Point& look);
    void ClipSince(std::size_t firstPoint, std::size_t firstIndex);
    void AddClipped(const Point (&triangle)[3], const Rect& clip);

    std::vector<Point> points;
    std::vector<std::uint32_t> indices;
    std::vector<Rect> clips;
    Paint around;
    std::vector<std::uint32_t> uncut;  // work space of ClipSince
    float pixelsPerUnit = 100.0f;
};
