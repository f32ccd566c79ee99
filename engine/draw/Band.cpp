#include "engine/draw/Band.h"

#include <algorithm>
#include <cmath>

#include "engine/base/WorkList.h"

namespace {

/// A cross-section of the band.
struct Cut {
    float along = 0.0f;  // length of the way up to here
    Vec2 position;
    Vec2 side;  // from the middle to the left edge
    Color color;
};

/// The way and its lengths, cut at its own points and wherever the width or the colour begins to change
/// differently.
class CutWay {
public:
    CutWay(const Band& band, std::span<const Vec2> way) {
        for (const Vec2 point : way) {
            if (!points.empty() && Distance(points.back().position, point) < 1e-5f) continue;
            const float along =
                points.empty() ? 0.0f : points.back().along + Distance(points.back().position, point);
            points.push_back({along, point, {}, {}});
        }
        if (points.size() < 2) return;
        for (std::size_t i = 0; i < points.size(); ++i)
            points[i].side = SideAt(i);
        cuts.assign(points.begin(), points.end());
        for (const Curve::Key& key : band.widthCurve->keys)
            CutAt(key.time * Length());
        for (const Gradient::Key& key : band.color->keys)
            CutAt(key.time * Length());
        if (band.sprite) CutBetweenTiles(band);
        std::sort(cuts.begin(), cuts.end(), [](const Cut& a, const Cut& b) { return a.along < b.along; });
        for (Cut& cut : cuts) {
            const float share = cut.along / Length();
            cut.side *= band.width * 0.5f * band.widthCurve->At(share);
            cut.color = band.color->At(share);
        }
    }

    float Length() const { return points.back().along; }

    WorkList<Cut> cuts;

private:
    /// Returns the vector to the left edge at a point. It is longer at a corner, so that the band keeps its
    /// width around it.
    Vec2 SideAt(std::size_t i) const {
        const auto left = [&](std::size_t from) {
            const Vec2 way = (points[from + 1].position - points[from].position).Normalized();
            return Vec2{-way.y, way.x};
        };
        if (i == 0) return left(0);
        if (i + 1 == points.size()) return left(i - 1);
        const Vec2 before = left(i - 1), sum = (before + left(i)).Normalized();
        return sum / std::max(0.5f, Dot(sum, before));
    }

    void CutAt(float along) {
        if (along <= 0.0f || along >= Length()) return;
        const auto next =
            std::find_if(points.begin(), points.end(), [&](const Cut& p) { return p.along > along; });
        const Cut &from = *(next - 1), &to = *next;
        const float share = (along - from.along) / (to.along - from.along);
        cuts.push_back({along, Lerp(from.position, to.position, share), Lerp(from.side, to.side, share), {}});
    }

    /// Cuts the way where one picture ends and the next begins. A picture can't simply repeat, because it
    /// shares its texture page with others.
    void CutBetweenTiles(const Band& band) {
        constexpr float MostTiles = 500.0f;
        const float tile =
            std::max(band.tileLength > 0.0f ? band.tileLength : Length(), Length() / MostTiles);
        const float first = (1.0f - (band.offset - std::floor(band.offset))) * tile;
        for (float along = first; along < Length(); along += tile)
            CutAt(along);
    }

    WorkList<Cut> points;
};

/// The triangles of the band. Its outer lines fade within a pixel, because nothing else would smooth its
/// edges.
class BandMesh {
public:
    void AddPiece(const Cut& from, const Cut& to, float uFrom, float uTo, float pixelSize) {
        const float widest = std::max({from.side.Length(), to.side.Length(), 1e-6f});
        const float soft = std::min(pixelSize * 0.5f / widest, 1.0f);
        const struct {
            float across;  // -1 at the right edge, 1 at the left one
            float alpha;
        } lines[] = {{-1.0f - soft, 0.0f}, {-1.0f + soft, 1.0f}, {1.0f - soft, 1.0f}, {1.0f + soft, 0.0f}};
        const auto first = static_cast<int>(vertices.size());
        for (const auto& [cut, u] : {std::pair(&from, uFrom), std::pair(&to, uTo)}) {
            for (const auto& [across, alpha] : lines) {
                vertices.push_back({cut->position + cut->side * across,
                                    {u, Clamp01(across * 0.5f + 0.5f)},
                                    cut->color.WithAlpha(cut->color.a * alpha)});
            }
        }
        for (int line = first; line < first + 3; ++line) {
            for (const int corner : {line, line + 1, line + 5, line, line + 5, line + 4}) {
                indices.push_back(static_cast<std::uint16_t>(corner));
            }
        }
    }

    WorkList<Vertex> vertices;
    WorkList<std::uint16_t> indices;
};

}  // namespace

void Band::Draw(DrawList& list, std::span<const Vec2> way) const {
    const CutWay cutWay(*this, way);
    if (cutWay.cuts.empty()) return;
    const float tile = tileLength > 0.0f ? tileLength : cutWay.Length();
    BandMesh mesh;
    for (std::size_t i = 0; i + 1 < cutWay.cuts.size(); ++i) {
        const Cut &from = cutWay.cuts[i], &to = cutWay.cuts[i + 1];
        if (to.along - from.along < 1e-6f) continue;
        const float begin = from.along / tile + offset, end = to.along / tile + offset;
        const float whole = std::floor((begin + end) * 0.5f);
        mesh.AddPiece(from, to, Clamp01(begin - whole), Clamp01(end - whole), list.PixelSize());
    }
    if (sprite) {
        const bool isUpright = sprite->size.y > sprite->size.x;  // the drawing is higher than wide
        for (Vertex& vertex : mesh.vertices) {
            const Vec2 place = isUpright ? Vec2{1.0f - vertex.uv.y, vertex.uv.x} : vertex.uv;
            vertex.uv = sprite->uvMin + (sprite->uvMax - sprite->uvMin) * place;
        }
    }
    Paint paint;
    paint.isAdditive = isAdditive;
    list.AddMesh(sprite ? sprite->texture : nullptr, mesh.vertices, mesh.indices, paint);
}
