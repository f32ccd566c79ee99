#include "battle/map/tiles/Surroundings.h"

#include "battle/map/field/Field.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/draw/Camera.h"

namespace {

constexpr float Margin = MapConstants::TileSize * 10.0f;
constexpr int Waves = 90;
constexpr Affine Pixels{{WorldPerPixel, 0.0f}, {0.0f, WorldPerPixel}, {}};
constexpr int LavaChapter = 103;
constexpr Color DeepSea{0.035f, 0.192f, 0.294f};
constexpr Color DeepLava{0.247f, 0.0f, 0.008f};

Rect Grown(const Rect& box, float by) {
    return {box.x - by, box.y - by, box.width + 2.0f * by, box.height + 2.0f * by};
}

/// Draws a frame that is clear at `inner` and reaches its fullest colour at `outer`.
void AddFrame(DrawList& list, const Rect& inner, const Rect& outer, Color color, float fullest = 1.0f) {
    constexpr std::array<std::uint16_t, 24> Indices = {0, 1, 5, 0, 5, 4, 1, 2, 6, 1, 6, 5,
                                                       2, 3, 7, 2, 7, 6, 3, 0, 4, 3, 4, 7};
    std::array<Vertex, 8> corners;
    const auto set = [&](std::size_t first, const Rect& box, float alpha) {
        const std::array<Vec2, 4> places = {Vec2{box.x, box.y}, Vec2{box.Right(), box.y},
                                            Vec2{box.Right(), box.Top()}, Vec2{box.x, box.Top()}};
        for (std::size_t i = 0; i < places.size(); ++i)
            corners[first + i] = {places[i], {}, color.WithAlpha(alpha)};
    };
    set(0, inner, 0.0f);
    set(4, outer, fullest);
    list.AddMesh(nullptr, corners, Indices);
}

}  // namespace

void Surroundings::Init(const Field& battlefield, int chapter) {
    field = &battlefield;
    const Chapter* row = DataManager::Instance().GetData<Chapter>(chapter);
    const std::string folder = "tiles/c" + std::to_string(row ? row->lava : 1) + "/";
    sea = FindSprite(folder + "river/255");
    wave = FindSprite(folder + "river_shimmer_1_0");
    darkness = chapter == LavaChapter ? DeepLava : DeepSea;
    FindMainCamera()->background = darkness;  // seen beside a long map when fingers show all of it
    sortingLayer = SortingLayer::Default;
}

void Surroundings::Draw(DrawList& list) {
    const Rect map = {0.0f, 0.0f, static_cast<float>(field->Width()) * MapConstants::TileSize,
                      static_cast<float>(field->Height()) * MapConstants::TileSize};
    DrawSea(list, map);
    DrawBoard(list, map);
}

void Surroundings::DrawSea(DrawList& list, const Rect& map) const {
    const Rect box = Grown(map, Margin);
    const auto inPixels = [](const Rect& area) {
        return Rect{area.x / WorldPerPixel, area.y / WorldPerPixel, area.width / WorldPerPixel,
                    area.height / WorldPerPixel};
    };
    list.AddTiled(sea, Pixels, inPixels(box));
    for (int i = 0; i < Waves; ++i) {
        // Spread evenly, without any pattern that catches the eye.
        const Vec2 share = {std::fmod(0.7548777f * static_cast<float>(i), 1.0f),
                            std::fmod(0.5698403f * static_cast<float>(i), 1.0f)};
        list.Add(wave, Affine::From({box.x + box.width * share.x, box.y + box.height * share.y}, 0.0f,
                                    {WorldPerPixel, WorldPerPixel}));
    }
    AddFrame(list, map, box, darkness);
}

/// Draws the battlefield as a thick board that floats.
void Surroundings::DrawBoard(DrawList& list, const Rect& map) const {
    constexpr float Shadow = 0.9f, Thickness = 0.36f, Edge = 0.045f;
    constexpr Color Ink{0.165f, 0.118f, 0.184f}, Wood{0.42f, 0.259f, 0.149f},
        LightWood{0.659f, 0.439f, 0.239f};
    AddFrame(list, Grown(map, Shadow), {map.x, map.y - Thickness, map.width, map.height}, Ink, 0.6f);
    const auto fill = [&](const Rect& box, Color color) {
        list.AddStretched(nullptr, {}, box, {.color = color});
    };
    fill({map.x - Edge, map.y - Thickness - Edge, map.width + 2.0f * Edge,
          map.height + Thickness + 2.0f * Edge},
         Ink);
    fill({map.x, map.y - Thickness, map.width, Thickness - Edge}, Wood);
    fill({map.x, map.y - 0.5f * Thickness, map.width, 0.5f * Thickness - Edge}, LightWood);
}
