#pragma once

#include "engine/base/WorkList.h"
#include "engine/draw/DrawList.h"

/// Pieces of a picture that are laid out, cut and then drawn: for everything that a stretched box can't show.
/// Places are in the units of the element.
class PictureMesh {
public:
    /// Without a picture.
    void AddBox(const Rect& box);
    void AddWhole(const Sprite& sprite, const Rect& box);
    /// The corners keep their size; they shrink only when the box is too small for them.
    void AddSliced(const Sprite& sprite, const Rect& box);
    /// Repeated from the upper left corner.
    void AddTiles(const Sprite& sprite, const Rect& box);

    /// Keeps what lies on that side of a line through `point`.
    void Cut(Vec2 point, Vec2 side);
    /// Keeps a share of the full turn, clockwise from the top.
    void CutRadial(Vec2 center, float share, bool isAnticlockwise);

    void Draw(DrawList& list, const Texture* texture, const Affine& place, const Paint& paint) const;

private:
    struct Corner {
        Vec2 position;
        Vec2 uv;
    };
    /// The part `from` of the drawing (pixels from its lower left corner), shown in `box`.
    void AddPart(const Sprite& sprite, const Rect& from, const Rect& box);
    void Add(const PictureMesh& other);
    void EndPiece() { ends.push_back(corners.size()); }

    // Convex pieces, one behind the other.
    WorkList<Corner> corners;
    WorkList<std::size_t> ends;
};
