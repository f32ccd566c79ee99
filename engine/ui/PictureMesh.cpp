/*
 * Builds a picture from convex pieces, cuts them to shape and hands them over as triangles. The
 * corners of all pieces lie in one list, and `ends` holds the index after each piece's last
 * corner, so the two must change together. Cutting along a straight line keeps a piece convex,
 * which both further cuts and the triangle fans in Draw rely on.
 */
#include "engine/ui/PictureMesh.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

// Edges in the wrong order give a negative width or height, by which AddPart knows that nothing is
// left.
Rect Between(float x0, float y0, float x1, float y1) {
    return {x0, y0, x1 - x0, y1 - y0};
}

/// Returns the four lines of a nine-slice along one axis: both ends, and where the borders end.
std::array<float, 4> SliceLines(float start, float length, float first, float last) {
    const float borders = first + last;
    // Borders that don't fit shrink in proportion: 30 and 30 in a length of 40 become 20 and 20,
    // and the middle, now of no width, is dropped by AddPart.
    const float scale = borders > length && borders > 0.0f ? length / borders : 1.0f;
    return {start, start + first * scale, start + length - last * scale, start + length};
}

}  // namespace

void PictureMesh::AddBox(const Rect& box) {
    for (const Vec2 corner :
         {Vec2{box.x, box.y}, {box.Right(), box.y}, {box.Right(), box.Top()}, {box.x, box.Top()}}) {
        corners.push_back({corner, {}});
    }
    EndPiece();
}

void PictureMesh::AddWhole(const Sprite& sprite, const Rect& box) {
    AddPart(sprite, {0.0f, 0.0f, sprite.size.x, sprite.size.y}, box);
}

void PictureMesh::AddSliced(const Sprite& sprite, const Rect& box) {
    const auto fromX = SliceLines(0.0f, sprite.size.x, sprite.left, sprite.right);
    const auto fromY = SliceLines(0.0f, sprite.size.y, sprite.bottom, sprite.top);
    const auto toX = SliceLines(box.x, box.width, sprite.left, sprite.right);
    const auto toY = SliceLines(box.y, box.height, sprite.bottom, sprite.top);
    for (std::size_t x = 0; x < 3; ++x) {
        for (std::size_t y = 0; y < 3; ++y) {
            AddPart(sprite, Between(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]),
                    Between(toX[x], toY[y], toX[x + 1], toY[y + 1]));
        }
    }
}

void PictureMesh::AddTiles(const Sprite& sprite, const Rect& box) {
    // Also keeps the loops finite, since they advance by the sprite's size.
    if (sprite.size.x < 1.0f || sprite.size.y < 1.0f) return;
    for (float top = box.Top(); top > box.y; top -= sprite.size.y) {
        for (float left = box.x; left < box.Right(); left += sprite.size.x) {
            // The last tile is cut off, not squeezed: 50 wide tiles in a box of 120 come out as
            // 50, 50 and 20. Rows start at the top, so a cut one keeps the upper part of the
            // sprite.
            const float width = std::min(sprite.size.x, box.Right() - left);
            const float height = std::min(sprite.size.y, top - box.y);
            AddPart(sprite, {0.0f, sprite.size.y - height, width, height},
                    {left, top - height, width, height});
        }
    }
}

void PictureMesh::AddPart(const Sprite& sprite, const Rect& from, const Rect& box) {
    // The texture holds only the part of the drawing that isn't empty.
    const Rect seen =
        Between(std::max(from.x, sprite.drawn.x), std::max(from.y, sprite.drawn.y),
                std::min(from.Right(), sprite.drawn.Right()), std::min(from.Top(), sprite.drawn.Top()));
    // Past this line, `from` and `sprite.drawn` both have a width and height above 0, so the
    // divisions below hold.
    if (seen.width <= 0.0f || seen.height <= 0.0f || box.width <= 0.0f || box.height <= 0.0f) return;
    for (const Vec2 corner :
         {Vec2{seen.x, seen.y}, {seen.Right(), seen.y}, {seen.Right(), seen.Top()}, {seen.x, seen.Top()}}) {
        // Measured against all of `from`, so empty margins keep their share of the box: if the
        // drawing starts at 20 of 100, it starts at 40 in a box of 200.
        const Vec2 inBox{(corner.x - from.x) / from.width, (corner.y - from.y) / from.height};
        const Vec2 inTexture{(corner.x - sprite.drawn.x) / sprite.drawn.width,
                             (corner.y - sprite.drawn.y) / sprite.drawn.height};
        corners.push_back({Vec2{box.x, box.y} + box.Size() * inBox,
                           sprite.uvMin + (sprite.uvMax - sprite.uvMin) * inTexture});
    }
    EndPiece();
}

// Keeps what lies on the side of the line through `point` that `side` points to. Only signs and
// ratios of the distances count, so `side` may have any length but 0.
void PictureMesh::Cut(Vec2 point, Vec2 side) {
    PictureMesh kept;
    std::size_t begin = 0;
    for (const std::size_t end : ends) {
        const std::size_t keptBegin = kept.corners.size();
        for (std::size_t i = begin; i < end; ++i) {
            const Corner& a = corners[i];
            const Corner& b = corners[i + 1 < end ? i + 1 : begin];
            const float insideA = Dot(a.position - point, side), insideB = Dot(b.position - point, side);
            if (insideA >= 0.0f) kept.corners.push_back(a);
            if ((insideA >= 0.0f) == (insideB >= 0.0f)) continue;
            // The share of the way from a to b where the edge meets the line: distances of 3 and
            // -1 give 3 / 4. The signs differ here, so the divisor is never 0.
            const float t = insideA / (insideA - insideB);
            kept.corners.push_back({Lerp(a.position, b.position, t), Lerp(a.uv, b.uv, t)});
        }
        // A piece that was cut away whole must not leave an empty entry in `ends`.
        if (kept.corners.size() > keptBegin) kept.EndPiece();
        begin = end;
    }
    corners.swap(kept.corners);
    ends.swap(kept.ends);
}

void PictureMesh::Add(const PictureMesh& other) {
    // Shifted by the corners already here, so this must come before the insertion below.
    for (const std::size_t end : other.ends)
        ends.push_back(corners.size() + end);
    corners.insert(corners.end(), other.corners.begin(), other.corners.end());
}

// Keeps the sector that a clock's hand sweeps from the top. More than half a turn isn't convex, so
// it can't come from cutting one piece twice; it is put together from the whole first half and a
// part of the second.
void PictureMesh::CutRadial(Vec2 center, float share, bool isAnticlockwise) {
    if (share >= 1.0f) return;
    if (share <= 0.0f) {
        corners.clear();
        return ends.clear();
    }
    const float way = isAnticlockwise ? -1.0f : 1.0f;
    const float angle = share * 2.0f * Pi;
    const Vec2 firstHalf{way, 0.0f};
    const Vec2 untilHand{-std::cos(angle) * way, std::sin(angle)};  // the side that a clock's hand has passed
    PictureMesh later;
    // Copied before the first cut, which removes the second half from this mesh.
    later.Add(*this);
    Cut(center, firstHalf);
    // At 0.25 clockwise, the right half is cut to what lies above the centre. At 0.75 the right
    // half stays whole, and the left half below the centre is added.
    if (share < 0.5f) return Cut(center, untilHand);
    later.Cut(center, -firstHalf);
    later.Cut(center, untilHand);
    Add(later);
}

void PictureMesh::Draw(DrawList& list, const Texture* texture, const Affine& place,
                       const Paint& paint) const {
    WorkList<Vertex> vertices;
    WorkList<std::uint16_t> indices;
    for (const Corner& corner : corners)
        vertices.push_back({place * corner.position, corner.uv, {}});
    std::size_t begin = 0;
    for (const std::size_t end : ends) {
        // Each piece becomes a fan around its first corner: a box with corners 0 to 3 gives 0, 1,
        // 2 and 0, 2, 3. Indices have 16 bits, so they reach corner 65535 at most.
        for (std::size_t i = begin + 2; i < end; ++i) {
            for (const std::size_t corner : {begin, i - 1, i})
                indices.push_back(static_cast<std::uint16_t>(corner));
        }
        begin = end;
    }
    if (!indices.empty()) list.AddMesh(texture, vertices, indices, paint);
}
