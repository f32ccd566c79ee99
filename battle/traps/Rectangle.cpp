#include "battle/traps/Rectangle.h"

#include "engine/time/FrameTime.h"

namespace {

constexpr Color Inside{1.0f, 0.97f, 0.92f, 0.16f};
constexpr Color Edge{1.0f, 0.97f, 0.92f, 0.75f};
constexpr float EdgeWidth = 0.035f;
constexpr float FadeSeconds = 0.3f;

}  // namespace

void Rectangle::OnEnable() {
    Renderer::OnEnable();
    shownAt = Time().realNow;
}

void Rectangle::Draw(DrawList& list) {
    const Paint fading{
        Color{}.WithAlpha(Clamp01(static_cast<float>(Time().realNow - shownAt) / FadeSeconds))};
    std::array<Vertex, 8> vertices;
    const Vec2 middle = (corners[0] + corners[2]) * 0.5f;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Vec2 outwards = corners[i] - middle;
        const float reach = std::max(outwards.Length(), 0.1f);
        vertices[i] = {corners[i], {}, Edge};
        vertices[i + 4] = {middle + outwards * (1.0f - 1.41f * EdgeWidth / reach), {}, Edge};
    }
    constexpr std::uint16_t Border[] = {0, 1, 4, 1, 5, 4, 1, 2, 5, 2, 6, 5,
                                        2, 3, 6, 3, 7, 6, 3, 0, 7, 0, 4, 7};
    list.AddMesh(nullptr, vertices, Border, fading);
    for (Vertex& vertex : vertices)
        vertex.color = Inside;
    constexpr std::uint16_t Face[] = {4, 5, 6, 4, 6, 7};
    list.AddMesh(nullptr, vertices, Face, fading);
}
