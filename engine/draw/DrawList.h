#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Sprite.h"

struct Glyph;

/// How a picture is tinted. This travels with its points, so that it costs no extra draw call.
struct Paint {
    Color color;
    float gray = 0.0f;        // 1: without colour, as a button that can't be pressed
    float flash = 0.0f;       // 1: white, as a figure that was just hit
    bool isAdditive = false;  // adds light instead of covering what is behind
};

struct Vertex {
    Vec2 position;  // world
    Vec2 uv;
    Color color;
};

/// Everything that is drawn this frame, in painting order. All renderers add to the same list.
class DrawList {
public:
    /// Adds a picture whose pivot lies at the origin of `place`; one pixel of the drawing is one unit of
    /// `place`. Without a sprite it is a pink square that nobody overlooks.
    void Add(const Sprite* sprite, const Affine& place, const Paint& paint = {});
    /// Adds a picture that is stretched into `box`, and nine-sliced when it has borders. Without a sprite the
    /// box has a plain colour.
    void AddStretched(const Sprite* sprite, const Affine& place, const Rect& box, const Paint& paint = {});
    /// Repeats a picture from the lower left corner of `box`.
    void AddTiled(const Sprite* sprite, const Affine& place, const Rect& box, const Paint& paint = {});
    /// Adds any mesh; indices count from the first of `vertices`. Without a texture it has plain colours.
    void AddMesh(const Texture* texture, std::span<const Vertex> vertices,
                 std::span<const std::uint16_t> indices, const Paint& paint = {});
    /// Adds a letter that begins at `pen` and is `size` units high. `fattened` moves its outline outwards by
    /// so many units: a fat dark letter below a normal one makes lettering with an edge.
    void AddGlyph(const Glyph& glyph, const Affine& place, Vec2 pen, float size, float fattened,
                  const Paint& paint);

    /// Tells that what is added next, with this paint, hides everything before it within the box. Then the
    /// hidden parts needn't be painted.
    void Cover(const Affine& place, const Rect& box, const Paint& paint = {});

    /// Sets what is multiplied into everything that is added from now on: a window that fades takes
    /// everything in it along.
    void SetAround(const Paint& paint) { around = paint; }

    /// Shows only what lies inside the box (world units) until the matching PopClip. Clips within clips
    /// narrow each other.
    void PushClip(const Rect& box);
    void PopClip();
    /// Returns whether nothing of the box would show.
    bool IsClippedAway(const Rect& box) const;

    /// Moves everything that was added since `PointCount` returned `firstPoint`.
    void MoveSince(std::size_t firstPoint, const Affine& move);
    std::size_t PointCount() const { return points.size(); }

    /// Empties the list. Letters are sharpest when the list knows how many pixels a world unit takes.
    void Begin(float pixelsPerUnit);
    /// Returns how many world units one pixel of the screen takes.
    float PixelSize() const { return 1.0f / pixelsPerUnit; }
    /// Returns the area that the graphics card has to paint within `visible`. What lies over each other
    /// counts each time.
    float PaintedArea(const Rect& visible) const;

private:
    friend class Batcher;
    friend class HiddenPaint;

    static constexpr std::uint8_t AlphaChannel = 3, SolidChannel = 4;

    /// What the graphics card reads. One channel of the texture page holds the picture's alpha, or a letter's
    /// distance to its outline; `edge` and `sharpness` turn that into the share of the pixel that is covered.
    struct Point {
        Vec2 position;
        Vec2 uv;                // of the page
        std::uint8_t color[4];  // multiplied by alpha; with alpha 0 it adds light
        std::uint8_t page;
        std::uint8_t channel;
        std::uint8_t gray;
        std::uint8_t flash;
        std::uint16_t edge;
        std::uint16_t sharpness;
        std::uint8_t veil[4];  // what the veils above add where it covers; the last one is unused
    };

    /// What was added at once: a box, a mesh, or the word that the following ones cover a part of the world.
    struct Shape {
        std::size_t firstIndex;
        std::size_t firstPoint;
        Rect covered;
    };

    Color Toned(const Paint& paint) const;
    Point Look(const Texture* texture, const Paint& paint) const;
    void AddPlain(const Affine& place, const Rect& box, const Paint& paint);
    void AddBox(const Affine& place, const Rect& box, const Texture* texture, Vec2 uvMin, Vec2 uvMax,
                Point look);
    Rect Bounds(std::size_t firstIndex, std::size_t lastIndex) const;
    void ClipSince(std::size_t firstPoint, std::size_t firstIndex);
    /// Adds the part of a triangle, given by its three indices, that lies in the box.
    void AddClipped(const std::uint32_t* triangle, const Rect& clip);

    std::vector<Point> points;
    std::vector<std::uint32_t> indices;
    std::vector<Shape> shapes;
    std::vector<Rect> clips;
    Paint around;
    std::vector<std::uint32_t> uncut;  // work space of ClipSince
    float pixelsPerUnit = 100.0f;
};
