#pragma once

#include "engine/base/WorkList.h"
#include "engine/draw/DrawList.h"

/// Pieces of a picture that are laid out, cut and then drawn, for everything that a stretched box can't show.
/// Places are in the units of the element.
class PictureMesh {
public:
    /// Adds a box without a picture.
    void AddBox(const Rect& box);
    void AddWhole(const Sprite& sprite, const Rect& box);
    /// Adds a nine-sliced picture. Its corners keep their size, and shrink only when the box is too small for
    /// them.
    void AddSliced(const Sprite& sprite, const Rect& box);
    /// Repeats a picture from the box's upper left corner.
    void AddTiles(const Sprite& sprite, const Rect& box);

    /// Keeps what lies on one side of a line through `point`; `side` points to it.
    void Cut(Vec2 point, Vec2 side);
    /// Keeps a share of the full circle, clockwise from the top.
    void CutRadial(Vec2 center, float share, bool isAnticlockwise);

    void Draw(DrawList& list, const Texture* texture, const Affine& place, const Paint& paint) const;

private:
    struct Corner {
        Vec2 position;
        Vec2 uv;
    };
    /// Adds the part `from` of the drawing (pixels from its lower left corner), shown in `box`.
    void AddPart(const Sprite& sprite, const Rect& from, const Rect& box);
    void Add(const PictureMesh& other);
    void EndPiece() { ends.push_back(corners.size()); }

    // The corners of all pieces, one piece after another. Each piece is convex.
    WorkList<Corner> corners;
    WorkList<std::size_t> ends;
};
