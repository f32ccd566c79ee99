#include "battle/map/tiles/TileMeshes.h"

#include <algorithm>

#include "battle/map/tiles/GateWay.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/map/tiles/TileRuler.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr double ShimmerSeconds = 0.6;

/// Returns the row in which a tile is drawn: walls above each other are drawn with the lowest one, over the
/// units behind it.
int PaintedRow(const TileBase& tile, int row) {
    constexpr std::size_t Below = 6;
    for (const TileBase* wall = &tile;
         wall->IsWall() && wall->ConnectedTiles[Below] && wall->ConnectedTiles[Below]->IsWall();
         wall = wall->ConnectedTiles[Below])
        --row;
    return row;
}

/// Returns the battle's chapter; the meadow when the battle belongs to none.
Chapter CurrentChapter() {
    Chapter meadow;
    meadow.wall = meadow.floor = meadow.lava = 1;
    const Chapter* chapter = DataManager::Instance().GetData<Chapter>(GameManager::Instance().chapterTheme);
    return chapter ? *chapter : meadow;
}

/// Returns whether nothing of what lies below the drawing can be seen in its cell.
bool FillsCell(const Sprite* sprite) {
    return sprite && sprite->opaque.Size() == sprite->size;
}

}  // namespace

TileMeshes::TileMeshes() = default;
TileMeshes::~TileMeshes() = default;

// ---- Drawing

void TileMeshes::Draw(DrawList& list, Layer layer, int row, const Affine& place, const Rect* view) const {
    const std::vector<Strip>& strips = layers[static_cast<std::size_t>(layer)];
    const int last = static_cast<int>(strips.size()) - 1;
    if (layer == Layer::Ground) {
        for (const Rect& box : floors)
            list.Cover(place, box);
    }
    for (int i = row == AllRows ? last : std::min(row, last); i >= std::max(row, 0); --i) {
        const Strip& strip = strips[static_cast<std::size_t>(i)];
        if (view && (strip.top + place.offset.y < view->y || strip.bottom + place.offset.y > view->Top()))
            continue;
        strip.Draw(list, place);
    }
}

void TileMeshes::Strip::Draw(DrawList& list, const Affine& place) const {
    const int phase = static_cast<int>(Time().now / ShimmerSeconds) % 2;
    for (const Picture& picture : pictures) {
        if (picture.phase >= 0 && picture.phase != phase) continue;
        const Paint paint{.color = {}, .gray = picture.isGray ? 1.0f : 0.0f};
        list.Add(picture.sprite, place * picture.place, paint);
    }
}

// ---- Choosing the drawings

void TileMeshes::Build(const Grid<const TileBase*>& tiles, const Landmark& landmark) {
    if (!ruler) ruler = std::make_unique<TileRuler>(CurrentChapter());
    for (std::vector<Strip>& strips : layers)
        strips.assign(static_cast<std::size_t>(tiles.Height()), {});
    FindFloors(tiles);
    Row line;
    for (int row = 0; row < tiles.Height(); ++row) {
        line.clear();
        for (int col = 0; col < tiles.Width(); ++col) {
            if (tiles(row, col)) line.push_back(tiles(row, col));
        }
        PaintGround(line, row);
        PaintWalls(line, row);
        PaintGates(line, row);
        PaintTop(line, row);
    }
    PaintLand(tiles, landmark);
    for (int row = 0; row < tiles.Height(); ++row) {
        for (int col = 0; col < tiles.Width(); ++col) {
            if (tiles(row, col)) PaintDecorations(*tiles(row, col), row);
        }
    }
}

/// Finds the boxes that tiles fill without a gap: most fields are one.
void TileMeshes::FindFloors(const Grid<const TileBase*>& tiles) {
    constexpr float Size = MapConstants::TileSize;
    floors.clear();
    for (int row = 0; row < tiles.Height(); ++row) {
        for (int col = 0, end; col < tiles.Width(); col = end + 1) {
            for (end = col; end < tiles.Width() && tiles(row, end);)
                ++end;
            if (end == col) continue;
            const Vec2 corner = tiles(row, col)->GetObject().LocalPosition() - Vec2{Size, Size} / 2.0f;
            const float width = static_cast<float>(end - col) * Size;
            Rect* const below = floors.empty() ? nullptr : &floors.back();
            if (below && below->x == corner.x && below->width == width &&
                std::abs(below->Top() - corner.y) < 0.01f) {
                below->height = corner.y + Size - below->y;
            } else {
                floors.push_back({corner.x, corner.y, width, Size});
            }
        }
    }
}

TileMeshes::Strip& TileMeshes::StripOf(Layer layer, int row) {
    return layers[static_cast<std::size_t>(layer)][static_cast<std::size_t>(row)];
}

void TileMeshes::Strip::Add(const Sprite* sprite, const TileBase& tile, float degrees, int phase, Vec2 offset,
                            bool isMirrored) {
    if (!sprite) return;
    const Vec2 middle = tile.GetObject().LocalPosition() + offset;
    const Vec2 low = Vec2{sprite->drawn.x, sprite->drawn.y} - sprite->pivot;
    const Vec2 high = low + sprite->drawn.Size();
    Affine place = Affine::From(middle, degrees, {WorldPerPixel, WorldPerPixel});
    if (isMirrored) place = place * Affine{{-1.0f, 0.0f}, {0.0f, 1.0f}, {low.x + high.x, 0.0f}};
    if (pictures.empty()) bottom = top = middle.y;
    for (const Vec2 corner : {low, {high.x, low.y}, high, {low.x, high.y}}) {
        bottom = std::min(bottom, (place * corner).y);
        top = std::max(top, (place * corner).y);
    }
    pictures.push_back({sprite, place, phase, tile.isGray});
}

void TileMeshes::PaintGround(const Row& tiles, int row) {
    Strip& strip = StripOf(Layer::Ground, row);
    float degrees = 0.0f;
    const auto paint = [&](auto choose, int phase = -1) {
        for (const TileBase* tile : tiles) {
            degrees = 0.0f;
            const Sprite* sprite = choose(*tile);
            strip.Add(sprite, *tile, degrees, phase);
        }
    };
    paint([this](const TileBase& tile) {
        const bool isHidden =
            tile.IsWall() || tile.tileType == TileType::Obstacle || FillsCell(ruler->River(tile));
        return isHidden ? nullptr : ruler->Floor(tile);
    });
    paint([this](const TileBase& tile) { return ruler->River(tile); });
    for (const int phase : {0, 1})
        paint([this, phase](const TileBase& tile) { return ruler->Shimmer(tile, phase); }, phase);
    paint([this](const TileBase& tile) { return ruler->Plank(tile); });
    paint([this](const TileBase& tile) { return ruler->Lane(tile); });
    paint([&](const TileBase& tile) { return ruler->Rail(tile, degrees); });
    paint([this](const TileBase& tile) {
        if (tile.isLane) walked.insert(&tile);
        return walked.contains(&tile) ? nullptr : ruler->Dress(tile);
    });
    paint([this](const TileBase& tile) { return ruler->Shade(tile); });
}

void TileMeshes::PaintWalls(const Row& tiles, int row) {
    const auto paint = [&](const Sprite* (TileRuler::*choose)(const TileBase&) const) {
        const bool isBelow = choose == &TileRuler::Floor || choose == &TileRuler::WallShade;
        for (const TileBase* tile : tiles) {
            if (!tile->IsWall() && tile->tileType != TileType::Obstacle) continue;
            if (TileRuler::IsLand(*tile) || (isBelow && FillsCell(ruler->Wall(*tile)))) continue;
            const bool isMirrored = choose == &TileRuler::Obstacle && TileRuler::IsMirrored(*tile);
            StripOf(Layer::Walls, PaintedRow(*tile, row))
                .Add((*ruler.*choose)(*tile), *tile, 0.0f, -1, {}, isMirrored);
        }
    };
    for (const auto choose : {&TileRuler::Floor, &TileRuler::WallShade, &TileRuler::Wall,
                              &TileRuler::WallMark, &TileRuler::Obstacle})
        paint(choose);
}

/// Paints the land, which lies below everything that moves or is built, and what stands on it.
void TileMeshes::PaintLand(const Grid<const TileBase*>& tiles, const Landmark& landmark) {
    for (int row = 0; row < tiles.Height(); ++row) {
        Strip& strip = StripOf(Layer::Things, row);
        for (const auto paint : {&TileRuler::Floor, &TileRuler::Wall, &TileRuler::Land}) {
            for (int col = 0; col < tiles.Width(); ++col) {
                const TileBase* tile = tiles(row, col);
                if (!tile || !TileRuler::IsLand(*tile)) continue;
                if (paint != &TileRuler::Land && FillsCell(ruler->Land(*tile))) continue;
                if (paint == &TileRuler::Floor && FillsCell(ruler->Wall(*tile))) continue;
                strip.Add((*ruler.*paint)(*tile), *tile);
            }
        }
        for (int col = 0; col < tiles.Width(); ++col) {
            const TileBase* tile = tiles(row, col);
            if (!tile || !TileRuler::IsLand(*tile) || landmark.Covers(row, col)) continue;
            Vec2 offset;
            const Sprite* thing = ruler->LandThing(*tile, offset);
            strip.Add(thing, *tile, 0.0f, -1, offset);
        }
    }
    if (landmark.IsThere())
        StripOf(Layer::Things, landmark.row)
            .Add(ruler->Landmark(), *tiles(landmark.row, landmark.col + 1), 0.0f, -1,
                 {0.0f, MapConstants::TileSize});
}

/// The arch stands in its row like a wall: over who is in the gate, behind who has come out.
void TileMeshes::PaintGates(const Row& tiles, int row) {
    for (const TileBase* tile : tiles) {
        if (!tile->IsStartingPoint) continue;
        const float degrees = GateWay(*tile).degrees;
        StripOf(Layer::Things, row).Add(ruler->GateMouth(), *tile, degrees);
        StripOf(Layer::Walls, row).Add(ruler->GateArch(), *tile, degrees);
    }
}

void TileMeshes::PaintTop(const Row& tiles, int row) {
    Strip& strip = StripOf(Layer::Top, row);
    for (const TileBase* tile : tiles) {
        strip.Add(ruler->SkillArea(*tile), *tile);
        strip.Add(ruler->SkillSpot(*tile), *tile);
    }
}

void TileMeshes::PaintDecorations(const TileBase& tile, int row) {
    if (tile.InstalledTrap) return;
    for (const DecorationData& picture : tile.pictures) {
        const bool isStanding = tile.IsWall() || picture.Layer == "Unit";
        const Layer layer = picture.Layer == "OnWall" ? Layer::Top
                            : isStanding              ? Layer::Walls
                                                      : Layer::Things;
        StripOf(layer, PaintedRow(tile, row))
            .Add(ruler->Decoration(*picture.Name), tile, static_cast<float>(picture.Rotation), -1,
                 {picture.OffsetX, picture.OffsetY});
    }
}
