#include "engine/ui/Shape.h"

#include <algorithm>
#include <cmath>

#include "engine/base/WorkList.h"

namespace {

constexpr int StepsPerCorner = 12;
constexpr float SoftEdge = 1.0f;  // page units over which the outline fades, so that it doesn't look cut out

/// Adds the box's outline, anticlockwise and `inset` further in. It always has the same number of points.
void AddOutline(WorkList<Vertex>& vertices, const Affine& place, const Rect& box, float radius, float inset,
                float alpha) {
    radius = std::max(0.0f, radius - inset);
    const Vec2 low{box.x + inset + radius, box.y + inset + radius};
    const Vec2 high{std::max(low.x, box.Right() - inset - radius),
                    std::max(low.y, box.Top() - inset - radius)};
    const Vec2 centers[] = {high, {low.x, high.y}, low, {high.x, low.y}};
    for (int corner = 0; corner < 4; ++corner) {
        for (int step = 0; step <= StepsPerCorner; ++step) {
            const float angle =
                Pi * 0.5f * (static_cast<float>(corner) + static_cast<float>(step) / StepsPerCorner);
            const Vec2 point = centers[corner] + Vec2{std::cos(angle), std::sin(angle)} * radius;
            vertices.push_back({place * point, {}, Color{1.0f, 1.0f, 1.0f, alpha}});
        }
    }
}

}  // namespace

void Shape::Draw(DrawList& list, const Paint& around) {
    constexpr int perOutline = 4 * (StepsPerCorner + 1);
    const Rect box = GetRect().Box();
    const Affine& place = GetObject().ToWorld();
    const float corner = std::min(radius, std::min(box.width, box.height) * 0.5f);
    WorkList<Vertex> vertices;
    AddOutline(vertices, place, box, corner, -SoftEdge * 0.5f, 0.0f);
    AddOutline(vertices, place, box, corner, SoftEdge * 0.5f, 1.0f);
    if (lineWidth > 0.0f) {
        AddOutline(vertices, place, box, corner, lineWidth - SoftEdge * 0.5f, 1.0f);
        AddOutline(vertices, place, box, corner, lineWidth + SoftEdge * 0.5f, 0.0f);
    }
    WorkList<std::uint16_t> indices;
    const auto add = [&](int a, int b, int c) {
        for (const int index : {a, b, c})
            indices.push_back(static_cast<std::uint16_t>(index));
    };
    const int outlines = static_cast<int>(vertices.size()) / perOutline;
    for (int outline = 0; outline + 1 < outlines; ++outline) {
        for (int i = 0; i < perOutline; ++i) {
            const int outer = outline * perOutline, inner = outer + perOutline, next = (i + 1) % perOutline;
            add(outer + i, outer + next, inner + next);
            add(outer + i, inner + next, inner + i);
        }
    }
    // The widest triangles lie in the middle. Narrow ones, all from one corner, would take longer to paint.
    const auto fill = [&](const auto& fillPart, int from, int to) -> void {
        if (to - from < 2) return;
        const int middle = (from + to) / 2;
        add(perOutline + from, perOutline + middle, perOutline + to % perOutline);
        fillPart(fillPart, from, middle);
        fillPart(fillPart, middle, to);
    };
    if (lineWidth <= 0.0f) {
        fill(fill, 0, perOutline / 2);
        fill(fill, perOutline / 2, perOutline);
    }
    list.AddMesh(nullptr, vertices, indices, OwnPaint(around));
}
