#include "engine/draw/DrawList.h"

#include <cassert>
#include <cmath>

#include "engine/draw/Font.h"
#include "engine/draw/Texture.h"

namespace {

constexpr float StandInSize = 64.0f;
constexpr Paint StandIn{{1.0f, 0.2f, 0.8f, 1.0f}};
constexpr float HighestSharpness = 1024.0f;  // as in the shader
constexpr float FaintestDistance = 0.025f;   // the lowest value at the rim of a letter's picture
constexpr float RimLeft = 2.5f / 64.0f;      // what blends with the edge: two pixels of a letter's picture

std::uint8_t Byte(float share) {
    return static_cast<std::uint8_t>(Clamp01(share) * 255.0f + 0.5f);
}
std::uint16_t Word(float share) {
    return static_cast<std::uint16_t>(Clamp01(share) * 65535.0f + 0.5f);
}

float Brightness(Color c) {
    return 0.3f * c.r + 0.59f * c.g + 0.11f * c.b;
}

void SetColor(std::uint8_t (&to)[4], Color color, bool isAdditive) {
    to[0] = Byte(color.r * color.a);
    to[1] = Byte(color.g * color.a);
    to[2] = Byte(color.b * color.a);
    to[3] = isAdditive ? 0 : Byte(color.a);
}

}  // namespace

void DrawList::Begin(float newPixelsPerUnit) {
    assert(clips.empty());
    points.clear();
    indices.clear();
    shapes.clear();
    pixelsPerUnit = newPixelsPerUnit;
}

/// Returns the tint, which turns grey and white together with the picture.
Color DrawList::Toned(const Paint& paint) const {
    Color color = paint.color * around.color;
    const float grayness = std::max(paint.gray, around.gray);
    if (grayness > 0.0f) {
        const float gray = Brightness(color);
        color = Lerp(color, Color{gray, gray, gray, color.a}, grayness);
    }
    const float flash = std::max(paint.flash, around.flash);
    if (flash > 0.0f) color = Lerp(color, Color{}.WithAlpha(color.a), flash);
    return color;
}

/// Returns a point with everything that all points of one picture have in common, except the page.
DrawList::Point DrawList::Look(const Texture* texture, const Paint& paint) const {
    Point look{};
    SetColor(look.color, Toned(paint), paint.isAdditive);
    look.channel = texture ? AlphaChannel : SolidChannel;
    look.gray = Byte(std::max(paint.gray, around.gray));
    look.flash = texture ? Byte(std::max(paint.flash, around.flash)) : 255;
    look.edge = Word(0.5f);
    look.sharpness = Word(1.0f / HighestSharpness);
    return look;
}

/// Adds the part of a texture between two of its points.
void DrawList::AddBox(const Affine& place, const Rect& box, const Texture* texture, Vec2 uvMin, Vec2 uvMax,
                      Point look) {
    const std::size_t firstPoint = points.size(), firstIndex = indices.size();
    const auto first = static_cast<std::uint32_t>(firstPoint);
    const Vec2 corner = place * Vec2{box.x, box.y}, right = place.x * box.width, up = place.y * box.height;
    points.resize(firstPoint + 4, look);
    Point* point = &points[firstPoint];
    point[0].position = corner;
    point[0].uv = uvMin;
    point[1].position = corner + right;
    point[1].uv = {uvMax.x, uvMin.y};
    point[2].position = corner + right + up;
    point[2].uv = uvMax;
    point[3].position = corner + up;
    point[3].uv = {uvMin.x, uvMax.y};
    indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    shapes.push_back({firstIndex, firstPoint, {}});
    if (!clips.empty()) ClipSince(firstPoint, firstIndex);
    if (!texture || points.size() == firstPoint) return;  // nothing is loaded for what is clipped away

    const Vec2 pixels = (uvMax - uvMin) * texture->Size();
    const Vec2 shown = Vec2{right.Length(), up.Length()} * pixelsPerUnit;
    const Texture::Spot& spot = texture->GetSpot(std::max(pixels.x / shown.x, pixels.y / shown.y));
    for (Point& part : std::span(points).subspan(firstPoint)) {
        part.page = static_cast<std::uint8_t>(spot.page);
        part.uv = part.uv * spot.scale + spot.offset;
    }
}

void DrawList::AddPlain(const Affine& place, const Rect& box, const Paint& paint) {
    Cover(place, box, paint);
    AddBox(place, box, nullptr, {}, {}, Look(nullptr, paint));
}

void DrawList::Cover(const Affine& place, const Rect& box, const Paint& paint) {
    const bool isUpright = place.x.y == 0.0f && place.y.x == 0.0f;
    if (!isUpright || paint.isAdditive || box.width <= 0.0f || Byte(Toned(paint).a) < 255) return;
    const Vec2 one = place * Vec2{box.x, box.y}, other = place * Vec2{box.Right(), box.Top()};
    Vec2 low{std::min(one.x, other.x), std::min(one.y, other.y)};
    Vec2 high{std::max(one.x, other.x), std::max(one.y, other.y)};
    if (!clips.empty()) {
        const Rect& clip = clips.back();
        low = {std::max(low.x, clip.x), std::max(low.y, clip.y)};
        high = {std::min(high.x, clip.Right()), std::min(high.y, clip.Top())};
    }
    shapes.push_back({indices.size(), points.size(), {low.x, low.y, high.x - low.x, high.y - low.y}});
}

void DrawList::Add(const Sprite* sprite, const Affine& place, const Paint& paint) {
    if (!sprite) {
        const Rect square{-StandInSize / 2.0f, -StandInSize / 2.0f, StandInSize, StandInSize};
        return AddBox(place, square, nullptr, {}, {}, Look(nullptr, StandIn));
    }
    const Rect& drawn = sprite->drawn;
    const Rect& opaque = sprite->opaque;
    Cover(place, {opaque.x - sprite->pivot.x, opaque.y - sprite->pivot.y, opaque.width, opaque.height},
          paint);
    AddBox(place, {drawn.x - sprite->pivot.x, drawn.y - sprite->pivot.y, drawn.width, drawn.height},
           sprite->texture, sprite->uvMin, sprite->uvMax, Look(sprite->texture, paint));
}

namespace {

/// One axis of a nine-slice picture: where it is cut, and where the cuts lie when it is drawn.
struct Cuts {
    float from[4];
    float until[3];  // where each part of the picture ends
    float to[4];

    Cuts(float size, float drawnBegin, float drawnEnd, float lowBorder, float highBorder, float begin,
         float length)
        : size(size), lowBorder(lowBorder), highBorder(highBorder), begin(begin), length(length) {
        from[0] = drawnBegin;
        from[1] = std::clamp(lowBorder, drawnBegin, drawnEnd);
        from[2] = std::clamp(size - highBorder, drawnBegin, drawnEnd);
        from[3] = drawnEnd;
        for (int i = 0; i < 4; ++i)
            to[i] = Place(from[i]);
        std::copy(from + 1, from + 4, until);
        // When there is little room between the borders, only a part of the picture's middle is shown:
        // squeezed, it would blur.
        if (lowBorder + highBorder > 0.0f)
            until[1] = std::min(until[1], from[1] + std::max(0.0f, to[2] - to[1]));
    }

    /// Returns where a point of the picture is drawn.
    float Place(float at) const {
        const float borders = lowBorder + highBorder;
        const float shrunk = borders > length ? length / borders : 1.0f;  // the box may be too small
        if (at <= lowBorder) return begin + at * shrunk;
        if (at >= size - highBorder) return begin + length - (size - at) * shrunk;
        return begin + lowBorder * shrunk + (at - lowBorder) / (size - borders) * (length - borders * shrunk);
    }

private:
    float size, lowBorder, highBorder, begin, length;
};

}  // namespace

void DrawList::AddStretched(const Sprite* sprite, const Affine& place, const Rect& box, const Paint& paint) {
    if (!sprite) return AddPlain(place, box, paint);
    const Rect& drawn = sprite->drawn;
    const Cuts x(sprite->size.x, drawn.x, drawn.Right(), sprite->left, sprite->right, box.x, box.width);
    const Cuts y(sprite->size.y, drawn.y, drawn.Top(), sprite->bottom, sprite->top, box.y, box.height);
    const Vec2 uvSize = sprite->uvMax - sprite->uvMin;
    const auto uvAt = [&](float across, float up) {
        const Vec2 share{(across - drawn.x) / drawn.width, (up - drawn.y) / drawn.height};
        return sprite->uvMin + uvSize * share;
    };
    const Point look = Look(sprite->texture, paint);
    const Vec2 low{x.Place(sprite->opaque.x), y.Place(sprite->opaque.y)};
    const Vec2 high{x.Place(sprite->opaque.Right()), y.Place(sprite->opaque.Top())};
    Cover(place, {low.x, low.y, high.x - low.x, high.y - low.y}, paint);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Rect part{x.to[column], y.to[row], x.to[column + 1] - x.to[column],
                            y.to[row + 1] - y.to[row]};
            if (part.width <= 0.0f || part.height <= 0.0f) continue;
            if (sprite->isHollow && row == 1 && column == 1) continue;
            AddBox(place, part, sprite->texture, uvAt(x.from[column], y.from[row]),
                   uvAt(x.until[column], y.until[row]), look);
        }
    }
}

void DrawList::AddTiled(const Sprite* sprite, const Affine& place, const Rect& box, const Paint& paint) {
    if (!sprite) return AddPlain(place, box, paint);
    const Vec2 uvSize = sprite->uvMax - sprite->uvMin;
    const Rect& drawn = sprite->drawn;
    const Point look = Look(sprite->texture, paint);
    if (sprite->opaque.Size() == sprite->size) Cover(place, box, paint);
    for (float y = box.y + drawn.y; y < box.Top(); y += sprite->size.y) {
        for (float x = box.x + drawn.x; x < box.Right(); x += sprite->size.x) {
            const Vec2 size{std::min(drawn.width, box.Right() - x), std::min(drawn.height, box.Top() - y)};
            const Vec2 share{size.x / drawn.width, size.y / drawn.height};
            AddBox(place, {x, y, size.x, size.y}, sprite->texture, sprite->uvMin,
                   sprite->uvMin + uvSize * share, look);
        }
    }
}

namespace {

/// Returns how many of the texture's pixels lie side by side on a unit of the world, on average.
float TexturePixelsPerUnit(const Texture& texture, std::span<const Vertex> vertices,
                           std::span<const std::uint16_t> indices) {
    const Vec2 size = texture.Size();
    float pixels = 0.0f, area = 0.0f;
    for (std::size_t i = 0; i < indices.size(); i += 3) {
        const Vertex &a = vertices[indices[i]], &b = vertices[indices[i + 1]], &c = vertices[indices[i + 2]];
        pixels += std::abs(Cross((b.uv - a.uv) * size, (c.uv - a.uv) * size));
        area += std::abs(Cross(b.position - a.position, c.position - a.position));
    }
    return std::sqrt(pixels / area);
}

}  // namespace

void DrawList::AddMesh(const Texture* texture, std::span<const Vertex> vertices,
                       std::span<const std::uint16_t> meshIndices, const Paint& paint) {
    const std::size_t firstPoint = points.size(), firstIndex = indices.size();
    Point look = Look(texture, paint);
    Texture::Spot spot;
    if (texture) {
        spot = texture->GetSpot(TexturePixelsPerUnit(*texture, vertices, meshIndices) / pixelsPerUnit);
        look.page = spot.page;
    }
    const Color tone = Toned(paint);
    points.resize(firstPoint + vertices.size(), look);
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        Point& point = points[firstPoint + i];
        point.position = vertices[i].position;
        point.uv = vertices[i].uv * spot.scale + spot.offset;
        SetColor(point.color, vertices[i].color * tone, paint.isAdditive);
    }
    shapes.push_back({firstIndex, firstPoint, {}});
    for (const std::uint16_t index : meshIndices)
        indices.push_back(static_cast<std::uint32_t>(firstPoint + index));
    if (!clips.empty()) ClipSince(firstPoint, firstIndex);
}

void DrawList::AddGlyph(const Glyph& glyph, const Affine& place, Vec2 pen, float size, float fattened,
                        const Paint& paint) {
    constexpr float Reach = GlyphPicture::Reach;
    const GlyphPicture& picture = Font::GetPicture(glyph);
    if (!picture.page) return;
    Point look = Look(picture.page, paint);
    look.channel = static_cast<std::uint8_t>(picture.channel);
    look.flash = 255;
    const float pixels = size * place.x.Length() * pixelsPerUnit;
    const float sharpness = 2.0f * Reach * pixels;
    // The edge of small lettering must not reach the rim of the letter's picture, or that would show as a
    // box.
    const float edge = std::max(0.5f - fattened / size / (2.0f * Reach), 0.5f / sharpness + FaintestDistance);
    look.edge = Word(edge);
    look.sharpness = Word(sharpness / HighestSharpness);
    // The rim beyond the edge's faintest part isn't painted.
    const float rim = std::max(0.0f, 2.0f * Reach * (edge - 0.5f / sharpness) - RimLeft);
    const Rect& whole = picture.box;
    const Rect box{whole.x + rim, whole.y + rim, whole.width - 2.0f * rim, whole.height - 2.0f * rim};
    const Vec2 uvRim = (picture.uvMax - picture.uvMin) * Vec2{rim / whole.width, rim / whole.height};
    AddBox(place, {pen.x + box.x * size, pen.y + box.y * size, box.width * size, box.height * size},
           picture.page, picture.uvMin + uvRim, picture.uvMax - uvRim, look);
}

void DrawList::MoveSince(std::size_t firstPoint, const Affine& move) {
    for (Point& point : std::span(points).subspan(firstPoint))
        point.position = move * point.position;
    for (std::size_t i = shapes.size(); i-- > 0 && shapes[i].firstPoint >= firstPoint;)
        shapes[i].covered = {};
}

Rect DrawList::Bounds(std::size_t firstIndex, std::size_t lastIndex) const {
    Vec2 low = points[indices[firstIndex]].position, high = low;
    const bool isBox = lastIndex - firstIndex == 6;  // the first triangle and the last corner of the other
    for (std::size_t i = firstIndex + 1; i < lastIndex; i += isBox && i == firstIndex + 2 ? 3 : 1) {
        const Vec2 at = points[indices[i]].position;
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

float DrawList::PaintedArea(const Rect& visible) const {
    DrawList seen = *this;
    seen.indices.clear();
    for (std::size_t i = 0; i < indices.size(); i += 3)
        seen.AddClipped(&indices[i], visible);
    float area = 0.0f;
    for (std::size_t i = 0; i < seen.indices.size(); i += 3) {
        const Vec2 corner = seen.points[seen.indices[i]].position;
        area += std::abs(Cross(seen.points[seen.indices[i + 1]].position - corner,
                               seen.points[seen.indices[i + 2]].position - corner)) /
                2.0f;
    }
    return area;
}

// ---- Clips

bool DrawList::IsClippedAway(const Rect& box) const {
    if (clips.empty()) return false;
    const Rect& clip = clips.back();
    return box.Right() < clip.x || box.x > clip.Right() || box.Top() < clip.y || box.y > clip.Top();
}

void DrawList::PushClip(const Rect& box) {
    Rect clip = box;
    if (!clips.empty()) {
        const Rect& outer = clips.back();
        clip.x = std::max(box.x, outer.x);
        clip.y = std::max(box.y, outer.y);
        clip.width = std::max(0.0f, std::min(box.Right(), outer.Right()) - clip.x);
        clip.height = std::max(0.0f, std::min(box.Top(), outer.Top()) - clip.y);
    }
    clips.push_back(clip);
}

void DrawList::PopClip() {
    assert(!clips.empty());
    clips.pop_back();
}

/// Cuts the triangles themselves, so that a clip needs no draw call of its own.
void DrawList::ClipSince(std::size_t firstPoint, std::size_t firstIndex) {
    const Rect clip = clips.back();
    Vec2 low = points[firstPoint].position, high = low;
    for (std::size_t i = firstPoint; i < points.size(); ++i) {
        const Vec2 at = points[i].position;
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    if (low.x >= clip.x && low.y >= clip.y && high.x <= clip.Right() && high.y <= clip.Top()) return;
    if (high.x <= clip.x || high.y <= clip.y || low.x >= clip.Right() || low.y >= clip.Top()) {
        points.resize(firstPoint);
        indices.resize(firstIndex);
        shapes.pop_back();
        return;
    }
    uncut.assign(indices.begin() + static_cast<std::ptrdiff_t>(firstIndex), indices.end());
    indices.resize(firstIndex);
    for (std::size_t i = 0; i < uncut.size(); i += 3)
        AddClipped(&uncut[i], clip);
}

void DrawList::AddClipped(const std::uint32_t* triangle, const Rect& clip) {
    struct Polygon {
        Point corners[8];  // each of the four sides adds at most one corner; one is spare
        int count = 0;
    };
    Polygon shape{{points[triangle[0]], points[triangle[1]], points[triangle[2]]}, 3}, cut;
    // The cut is always reckoned from the inside outwards, so that neighbouring triangles are cut at the very
    // same point.
    const auto between = [](const Point& inside, const Point& outside, float share) {
        Point point = inside;
        point.position = Lerp(inside.position, outside.position, share);
        point.uv = Lerp(inside.uv, outside.uv, share);
        for (int i = 0; i < 4; ++i) {
            point.color[i] = static_cast<std::uint8_t>(
                Lerp(static_cast<float>(inside.color[i]), static_cast<float>(outside.color[i]), share) +
                0.5f);
        }
        return point;
    };
    // A corner is inside where its depth is not negative.
    const auto cutSide = [&](auto depth) {
        cut.count = 0;
        for (int i = 0; i < shape.count; ++i) {
            const Point &from = shape.corners[i], &to = shape.corners[(i + 1) % shape.count];
            const float fromDepth = depth(from.position), toDepth = depth(to.position);
            if (fromDepth >= 0.0f) cut.corners[cut.count++] = from;
            if (fromDepth >= 0.0f && toDepth < 0.0f) {
                cut.corners[cut.count++] = between(from, to, fromDepth / (fromDepth - toDepth));
            } else if (fromDepth < 0.0f && toDepth >= 0.0f) {
                cut.corners[cut.count++] = between(to, from, toDepth / (toDepth - fromDepth));
            }
        }
        std::swap(shape, cut);
    };
    cutSide([&](Vec2 p) { return p.x - clip.x; });
    cutSide([&](Vec2 p) { return clip.Right() - p.x; });
    cutSide([&](Vec2 p) { return p.y - clip.y; });
    cutSide([&](Vec2 p) { return clip.Top() - p.y; });

    const auto first = static_cast<std::uint32_t>(points.size());
    points.insert(points.end(), shape.corners, shape.corners + shape.count);
    for (int i = 2; i < shape.count; ++i) {
        const auto corner = static_cast<std::uint32_t>(i);
        indices.insert(indices.end(), {first, first + corner - 1, first + corner});
    }
}
