#include "battle/map/tiles/FieldPainter.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr int RowOrder = 200;  // sorting orders between two rows
constexpr double ShimmerSeconds = 0.6;
constexpr std::size_t MostQuads = 16000;  // that 16 bits can number

/// 0 1 2, 0 2 3, 4 5 6 …
const std::vector<std::uint16_t>& QuadIndices() {
    static const std::vector<std::uint16_t> indices = [] {
        std::vector<std::uint16_t> made;
        for (std::size_t quad = 0; quad < MostQuads; ++quad) {
            for (const std::size_t corner : {0, 1, 2, 0, 2, 3})
                made.push_back(static_cast<std::uint16_t>(4 * quad + corner));
        }
        return made;
    }();
    return indices;
}

/// A run of walls from top to bottom is painted at once, over whoever stands behind its lowest block.
std::size_t PaintedRow(const Tile& tile) {
    return static_cast<std::size_t>((MapConstants::MapMaxSortingOrder - tile.SortingOrder) / RowOrder);
}

float TurnTowards(const TileBase& gate) {
    constexpr std::array<std::pair<std::size_t, float>, 4> Ways = {
        {{6, 0.0f}, {0, 90.0f}, {4, -90.0f}, {2, 180.0f}}};
    for (const auto& [direction, degrees] : Ways) {
        const TileBase* next = gate.ConnectedTiles[direction];
        if (next && next->IsPassable && !next->IsStartingPoint) return degrees;
    }
    return 0.0f;
}

/// The meadow, when the battle belongs to no chapter.
Chapter CurrentChapter() {
    Chapter meadow;
    meadow.wall = meadow.floor = meadow.lava = 1;
    const Chapter* chapter = DataManager::Instance().GetData<Chapter>(GameManager::Instance().chapterTheme);
    return chapter ? *chapter : meadow;
}

}  // namespace

/// Draws one row's strip, or all of them, where they belong among everything else.
class FieldStrip final : public Renderer {
public:
    FieldPainter* painter = nullptr;
    const std::vector<FieldPainter::Strip>* strips = nullptr;
    int row = -1;  // -1: all

    void Draw(DrawList& list) override {
        painter->Refresh();
        for (std::size_t i = strips->size(); i-- > 0;) {  // lower rows over higher ones
            if (row < 0 || row == static_cast<int>(i)) (*strips)[i].Draw(list);
        }
    }
};

void FieldPainter::Strip::Add(const Sprite* sprite, Vec2 middle, float degrees, int phase) {
    if (!sprite) return;
    if (meshes.empty() || meshes.back().texture != sprite->texture || meshes.back().phase != phase)
        meshes.push_back({sprite->texture, phase, {}});
    std::vector<Vertex>& vertices = meshes.back().vertices;
    const Vec2 low = Vec2{sprite->drawn.x, sprite->drawn.y} - sprite->pivot;
    const Vec2 high = low + sprite->drawn.Size();
    const auto add = [&](Vec2 corner, Vec2 uv) {
        const Vec2 place = middle + Rotated(corner * WorldPerPixel, degrees);
        vertices.push_back({place, uv, Color{}});
        bottom = std::min(bottom, place.y);
        top = std::max(top, place.y);
    };
    add(low, sprite->uvMin);
    add({high.x, low.y}, {sprite->uvMax.x, sprite->uvMin.y});
    add(high, sprite->uvMax);
    add({low.x, high.y}, {sprite->uvMin.x, sprite->uvMax.y});
}

void FieldPainter::Strip::Draw(DrawList& list) const {
    const Camera* camera = FindMainCamera();
    const Rect view = camera ? camera->VisibleRect() : Rect{};
    if (camera && (top < view.y || bottom > view.Top())) return;
    const int phase = static_cast<int>(Time().now / ShimmerSeconds) % 2;
    for (const Mesh& mesh : meshes) {
        if (mesh.phase >= 0 && mesh.phase != phase) continue;
        const std::span<const std::uint16_t> indices(QuadIndices().data(), mesh.vertices.size() / 4 * 6);
        list.AddMesh(mesh.texture, mesh.vertices, indices);
    }
}

void FieldPainter::Show(Field& battlefield) {
    field = &battlefield;
    isDirty = true;
    if (wallRenderers == 0) {
        AddStrip(SortingLayer::Floor, 0, ground);
        AddStrip(SortingLayer::Floor, 1, things);
        AddStrip(SortingLayer::OnWall, 0, top);
    }
    for (; wallRenderers < field->Height(); ++wallRenderers)
        AddStrip(SortingLayer::Unit, MapConstants::MapMaxSortingOrder - RowOrder * wallRenderers, walls).row =
            wallRenderers;
}

FieldStrip& FieldPainter::AddStrip(SortingLayer layer, int order, const std::vector<Strip>& strips) {
    FieldStrip& strip = GetObject().Add<FieldStrip>();
    strip.painter = this;
    strip.strips = &strips;
    strip.sortingLayer = layer;
    strip.sortingOrder = order;
    return strip;
}

void FieldPainter::Refresh() {
    if (!isDirty) return;
    isDirty = false;
    if (!ruler) ruler = std::make_unique<TileRuler>(CurrentChapter());
    const std::size_t height = static_cast<std::size_t>(field->Height());
    for (std::vector<Strip>* strips : {&ground, &things, &walls, &top}) {
        strips->assign(height, {});
        for (std::size_t row = 0; row < height; ++row)
            (*strips)[row].bottom = (*strips)[row].top = Field::GetTilePosition(static_cast<int>(row), 0).y;
    }
    MarkLanes();
    for (int row = 0; row < field->Height(); ++row) {
        PaintGround(row);
        PaintWalls(row);
        PaintTop(row);
    }
    PaintDecorations();
}

/// Where enemies will walk as the map is now: to the barricades, when these leave no other way.
void FieldPainter::MarkLanes() {
    const FlowField& toBarricades = *field->GetFlowField(RouteInfo::Barricades);
    const auto next = [](const FlowField& way, const Tile& tile) {
        const std::uint8_t direction = way.GetFlowVector(false, tile.Row(), tile.Col());
        return direction == FlowField::NoDirection ? nullptr
                                                   : static_cast<Tile*>(tile.ConnectedTiles[direction]);
    };
    for (Tile* tile : field->Tiles())
        tile->isLane = false;
    for (const auto& [index, route] : field->RouteInfos()) {
        if (index >= RouteInfo::DestroyableWalls) break;
        for (Tile* start : route.StartingPoints) {
            const FlowField& way =
                next(*field->GetFlowField(index), *start) ? *field->GetFlowField(index) : toBarricades;
            for (Tile* tile = start; tile && !tile->isLane; tile = next(way, *tile))
                tile->isLane = true;
        }
    }
}

void FieldPainter::PaintGround(int row) {
    Strip& strip = ground[static_cast<std::size_t>(row)];
    // Layer by layer, so that pictures of one texture come together.
    float degrees = 0.0f;
    const auto paint = [&](auto choose, int phase = -1) {
        for (int col = 0; col < field->Width(); ++col) {
            const Tile& tile = *field->GetTile(row, col);
            degrees = 0.0f;
            const Sprite* sprite = choose(tile);
            strip.Add(sprite, tile.LocalPosition(), degrees, phase);
        }
    };
    paint([this](const Tile& tile) { return ruler->Floor(tile); });
    paint([this](const Tile& tile) { return ruler->River(tile); });
    for (const int phase : {0, 1})
        paint([this, phase](const Tile& tile) { return ruler->Shimmer(tile, phase); }, phase);
    paint([this](const Tile& tile) { return ruler->Plank(tile); });
    paint([this](const Tile& tile) { return ruler->Lane(tile); });
    paint([&](const Tile& tile) { return ruler->Rail(tile, degrees); });
    paint([this](const Tile& tile) { return ruler->Dress(tile); });
    paint([this](const Tile& tile) { return ruler->Shade(tile); });
}

void FieldPainter::PaintWalls(int row) {
    const auto paint = [&](auto choose) {
        for (int col = 0; col < field->Width(); ++col) {
            const Tile& tile = *field->GetTile(row, col);
            if (!tile.IsWall() && tile.tileType != TileType::Obstacle) continue;
            walls[PaintedRow(tile)].Add(choose(tile), tile.LocalPosition());
        }
    };
    paint([this](const Tile& tile) { return ruler->Floor(tile); });
    paint([this](const Tile& tile) { return ruler->WallShade(tile); });
    paint([this](const Tile& tile) { return ruler->Wall(tile); });
    paint([this](const Tile& tile) { return ruler->WallPaint(tile); });
    paint([this](const Tile& tile) { return ruler->Obstacle(tile); });
}

void FieldPainter::PaintTop(int row) {
    Strip& strip = top[static_cast<std::size_t>(row)];
    for (int col = 0; col < field->Width(); ++col) {
        const Tile& tile = *field->GetTile(row, col);
        const Vec2 middle = tile.LocalPosition();
        if (tile.IsStartingPoint) strip.Add(ruler->Gate(tile), middle, TurnTowards(tile));
        PaintRim(strip, tile);
        strip.Add(ruler->SkillArea(tile), middle);
        strip.Add(ruler->SkillSpot(tile), middle);
    }
}

/// A soft shadow along the edges of the map.
void FieldPainter::PaintRim(Strip& strip, const Tile& tile) const {
    const Vec2 middle = tile.LocalPosition();
    if (tile.Row() == field->Height() - 1) strip.Add(ruler->Rim(), middle, 0.0f);
    if (tile.Row() == 0) strip.Add(ruler->Rim(), middle, 180.0f);
    if (tile.Col() == 0) strip.Add(ruler->Rim(), middle, 90.0f);
    if (tile.Col() == field->Width() - 1) strip.Add(ruler->Rim(), middle, -90.0f);
}

void FieldPainter::PaintDecorations() {
    if (!field->MapData().Decorations) return;
    for (const DecorationData& decoration : *field->MapData().Decorations) {
        const Tile* tile = field->GetTile(decoration.Row, decoration.Col);
        if (!tile || tile->InstalledTrap || decoration.Type || decoration.Prefab || !decoration.Name)
            continue;
        const Vec2 place = tile->LocalPosition() + Vec2{decoration.OffsetX, decoration.OffsetY};
        const bool isStanding = tile->IsWall() || decoration.Layer == "Unit";
        std::vector<Strip>& strips = decoration.Layer == "OnWall" ? top : isStanding ? walls : things;
        strips[PaintedRow(*tile)].Add(ruler->Decoration(*decoration.Name), place,
                                      static_cast<float>(decoration.Rotation));
    }
}
