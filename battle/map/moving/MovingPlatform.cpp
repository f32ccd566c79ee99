/*
 * Builds a raft of tiles that glides between check points above the grid, carries the enemy-layer
 * units on its floor, crushes those caught between its walls and the map's, and tells the field
 * which cells it covers. FindFault must have passed before Init, which relies on full terrain
 * lines and a route inside the map. On late frames the platform either waits or calls Move, which
 * carries units, shifts the object, turns at an end and checks the cells below again. Leave gives
 * back the floors that CoverLava has counted.
 */
#include "battle/map/moving/MovingPlatform.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/map/MapConstants.h"
#include "battle/map/field/Field.h"
#include "battle/map/moving/Slab.h"
#include "battle/map/tiles/FieldPainter.h"
#include "battle/map/tiles/Tile.h"
#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "engine/base/Numbers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Physics.h"
#include "engine/time/FrameTime.h"

namespace {

/// The floor's front edge hangs over its tile, so the platform goes a little farther up and down.
constexpr float Overhang = 0.2f;

float SignOf(float value) {
    // Zero stays zero, so an axis without movement gets no overhang and no step to a neighbour.
    return value > 0.0f ? 1.0f : value < 0.0f ? -1.0f : 0.0f;
}

void AddOnce(std::vector<Ref<Tile>>& list, Tile& tile) {
    // Several platform tiles can lie over the same cell, which is still listed once.
    if (std::ranges::find(list, Ref(tile)) == list.end()) list.emplace_back(tile);
}

bool IsOpenLava(const Tile* tile) {
    return tile && tile->tileType == TileType::Lava && tile->IsHole;
}

}  // namespace

// ---- Building it

std::string_view MovingPlatform::FindFault(const Field& field, const MovingPlatformData& data) {
    if (data.Terrain.empty() || data.Terrain.front().empty()) return "it has no terrain";
    // Longer lines pass, because the first line alone sets the width and the rest of a longer one
    // isn't read.
    const auto isShorter = [&](const std::string& line) { return line.size() < data.Terrain.front().size(); };
    if (std::ranges::any_of(data.Terrain, isShorter))
        return "a line of its terrain is shorter than the first";
    // RouteH sets the number of steps; further entries of RouteV are ignored.
    if (data.RouteV.size() < data.RouteH.size()) return "its route has fewer steps up than to the right";
    if (data.MoveSpeed < 0.0f) return "its speed is below 0";
    // The sums are 64 bits wide, so large numbers from the file can't overflow. Two lines of
    // terrain fit at row 8 of a grid 10 high, but not at row 9.
    const auto fits = [&](std::int64_t row, std::int64_t col) {
        return row >= 0 && col >= 0 && row + std::ssize(data.Terrain) <= field.Height() &&
               col + std::ssize(data.Terrain.front()) <= field.Width();
    };
    std::int64_t row = data.Row, col = data.Col;
    // The loop stops at the first point that doesn't fit and leaves row and col there, so the last
    // check reports it. Between two points that fit, the straight way fits too.
    for (std::size_t i = 0; i < data.RouteH.size() && fits(row, col); ++i) {
        row += data.RouteV[i];
        col += data.RouteH[i];
    }
    return fits(row, col) ? "" : "it leaves the map";
}

void MovingPlatform::Init(Field& grid, const MovingPlatformData& data) {
    constexpr float OneCellASecond = 0.24f;
    field = &grid;
    isRouteLooped = data.isRouteLooped;
    stopTime = data.StopTime;
    waitingTimer = data.InitialMoveDelay;
    // A MoveSpeed of 0.48 gives 2 check points a second, however many cells lie between them.
    tilePerSecond = data.MoveSpeed / OneCellASecond;
    InitRoute(data);
    // The route must exist by now, and the tiles must follow before the strips, the look and the
    // sorting order, which all go through them.
    GetObject().SetLocalPosition(checkPoints.front());
    InitTiles(data.Terrain);
    InitFloorStrips();
    InitLook();
    UpdateSortingOrder();
    field->OnTilesReplaced += {this, &MovingPlatform::OnTilesReplaced};
}

void MovingPlatform::InitRoute(const MovingPlatformData& data) {
    std::vector<MapPoint> cells = {{data.Row, data.Col}};
    for (std::size_t i = 0; i < data.RouteH.size(); ++i)
        cells.push_back({cells.back()[0] + data.RouteV[i], cells.back()[1] + data.RouteH[i]});
    // Points compare by row first, so element 0 of these two is the lowest and the highest row of
    // the route.
    const auto [lowest, highest] = std::ranges::minmax(cells);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const auto [row, col] = cells[i];
        // One less in both directions, because the tiles begin with a border: tile (1, 1) is the
        // one that lies on the record's cell.
        checkPoints.push_back(Field::GetTilePosition(row - 1, col - 1));
        const int step = i > 0 ? data.RouteV[i - 1] : 0;
        // From row 2 with RouteV 3, -3, the second point lies 0.2 higher and the third 0.2 lower;
        // the starting point isn't moved.
        if (step > 0 && row == highest[0]) checkPoints.back().y += Overhang;
        if (step < 0 && row == lowest[0]) checkPoints.back().y -= Overhang;
    }
}

void MovingPlatform::InitTiles(const std::vector<std::string>& terrain) {
    const int height = static_cast<int>(terrain.size()) + 2,
              width = static_cast<int>(terrain.front().size()) + 2;
    tiles = Grid<TileMoving*>(height, width, nullptr);
    for (int row = 0; row < height; ++row) {
        for (int col = 0; col < width; ++col) {
            const bool isBorder = row == 0 || col == 0 || row == height - 1 || col == width - 1;
            const char character =
                isBorder
                    ? '2'
                    : terrain[static_cast<std::size_t>(height - 2 - row)][static_cast<std::size_t>(col - 1)];
            tiles(row, col) = &GetObject().AddChild("TileMoving").Add<TileMoving>();
            tiles(row, col)->Init(*this, row, col,
                                  character == '1'   ? TileType::Wall
                                  : character == '2' ? TileType::Lava
                                                     : TileType::Floor);
        }
    }
    // A second pass, since a tile's neighbours must all have been made before they can be linked.
    for (TileMoving* tile : tiles) {
        for (std::size_t direction = 0; direction < tile->ConnectedTiles.size(); ++direction) {
            tile->ConnectedTiles[direction] =
                GetTile(tile->Row() + MapConstants::DIRECTION_ROWOFFSET[direction],
                        tile->Col() + MapConstants::DIRECTION_COLOFFSET[direction]);
        }
    }
}

void MovingPlatform::InitFloorStrips() {
    constexpr float Side = MapConstants::TileSize;
    for (const TileMoving* tile : tiles) {
        if (!tile->IsPassable) continue;
        // Joins neighbouring floor tiles of a row into one strip, so that fewer areas need
        // searching. The tiles must come row by row from left to right, or back() would be another
        // strip. Three tiles of side 1 from x 0 give middle 1 and width 3.
        if (tiles(tile->Row(), tile->Col() - 1)->IsPassable) {
            floorStrips.back().middle.x += Side / 2.0f;
            floorStrips.back().size.x += Side;
        } else {
            floorStrips.push_back({tile->GetObject().LocalPosition(), {Side, Side}});
        }
    }
}

/// Draws the platform: a raft with its shadow on the water, and the chapter's blocks on it.
void MovingPlatform::InitLook() {
    constexpr int ShadowOrder = 4;
    // Walls count as solid here too, so the raft runs on beneath them without an edge.
    const auto isSolid = [](const TileBase& tile) { return tile.tileType != TileType::Lava; };
    Grid<const TileBase*> walls(tiles.Height(), tiles.Width(), nullptr);
    for (TileMoving* tile : tiles) {
        if (!isSolid(*tile)) continue;
        // The shadow is the same piece tinted black, shifted right and down, one order below the
        // raft.
        SpriteRenderer& shadow = AddSlabPiece(*tile, "platform", ShadowOrder, isSolid);
        shadow.color = {0.0f, 0.0f, 0.0f, 0.22f};
        shadow.GetObject().SetLocalPosition(shadow.GetObject().LocalPosition() + Vec2{0.1f, -0.12f});
        AddSlabPiece(*tile, "platform", ShadowOrder + 1, isSolid);
        if (tile->IsWall()) walls(tile->Row(), tile->Col()) = tile;
    }
    GetObject().Add<FieldPainter>().ShowBlock(std::move(walls));
}

void MovingPlatform::MovePosition(int row, int col) {
    const Vec2 way = Vec2{static_cast<float>(col), static_cast<float>(row)} * MapConstants::TileSize;
    GetObject().SetLocalPosition(GetObject().LocalPosition() + way);
    // The route moves along, or the next Move would put the platform back in its old place.
    for (Vec2& point : checkPoints)
        point += way;
    // The cells below are checked in the next OnLateFrame, even if the platform is waiting then.
    isOverlapStale = true;
}

void MovingPlatform::Leave() {
    for (TileMoving* tile : tiles) {
        field->RemoveTrap(tile);  // first the trap, then the barricade below it
        field->RemoveTrap(tile);
        // Takes back the floor that CoverLava added; clearing the reference keeps it from being
        // taken back twice.
        if (Tile* under = std::exchange(tile->overlappedTile, nullptr).Get()) under->AddPlatformFloors(-1);
    }
}

TileMoving* MovingPlatform::IsCursorOnTile(float x, float y) const {
    // This is asked many times a frame, so only the tiles that can hold the point are looked at.
    const Vec2 cell = (Vec2{x, y} - GetObject().LocalPosition()) / MapConstants::TileSize;
    // Points below 0 must go first, since truncating would bring -0.5 to tile 0.
    if (cell.x < 0.0f || cell.y < 0.0f || cell.x > static_cast<float>(tiles.Width()) ||
        cell.y > static_cast<float>(tiles.Height()))
        return nullptr;
    // A place of 2.7 may belong to tile 2 or tile 3, so both are tried in each direction.
    for (const int row : {Truncate(cell.y), Truncate(cell.y) + 1}) {
        for (const int col : {Truncate(cell.x), Truncate(cell.x) + 1}) {
            TileMoving* const tile = GetTile(row, col);
            if (tile && tile->tileType != TileType::Lava && tile->IsCursorInTile(x, y)) return tile;
        }
    }
    return nullptr;
}

// ---- Movement

void MovingPlatform::OnLateFrame() {
    if (!IsStart) return;
    if (std::exchange(isOverlapStale, false)) {
        UpdateSortingOrder();
        CheckTileOverlap({});
    }
    const float seconds = Time().delta;
    if (waitingTimer > 0.0f) {
        waitingTimer -= seconds;
    } else if (seconds > 0.0f) {
        Move(seconds);
    }
}

void MovingPlatform::Move(float seconds) {
    const float last = static_cast<float>(checkPoints.size() - 1);
    // The cursor counts check points: 1.25 is a quarter of the way from point 1 to point 2.
    positionCursor =
        std::clamp(positionCursor + (onCounterDirection ? -Speed() : Speed()) * seconds, 0.0f, last);
    const std::size_t from = static_cast<std::size_t>(Truncate(positionCursor));
    // At the last point there is no next one; min then takes the same point twice.
    const Vec2 place = Lerp(checkPoints[from], checkPoints[std::min(from + 1, checkPoints.size() - 1)],
                            positionCursor - static_cast<float>(from));
    const Vec2 way = place - GetObject().LocalPosition();
    // Units are carried before the platform moves, because the strips are searched at its old
    // place.
    CarryUnits(way);
    GetObject().SetLocalPosition(place);
    if (MapConstants::CellOf(place.y) != lowestRow) UpdateSortingOrder();
    TurnAtEnd();
    CheckTileOverlap(way);
}

/// Returns the speed in check points a second. Unless its route is a loop, the platform slows down towards
/// the ends.
float MovingPlatform::Speed() const {
    constexpr float Slowest = 0.1f;
    if (isRouteLooped) return tilePerSecond;
    // At cursor 0 the platform has a tenth of its speed, at 0.5 six tenths, and from 0.9 all of
    // it. Without the tenth it could never leave its starting point.
    const float toEnd =
        positionCursor < 1.0f ? positionCursor : static_cast<float>(checkPoints.size() - 1) - positionCursor;
    return tilePerSecond * std::min(Slowest + toEnd, 1.0f);
}

void MovingPlatform::CarryUnits(Vec2 way) {
    moveUnitList.clear();
    for (const FloorStrip& strip : floorStrips) {
        Trap::HitUnitWithRectangle<Unit>(
            GetObject().Position() + strip.middle, strip.size, ActorDefine::ENEMY_LAYER, [this](Unit& unit) {
                // The frame number marks a unit as carried, so two strips or two platforms that
                // both touch it don't move it twice in a frame.
                if (std::exchange(unit.carriedFrame, Time().frame) != Time().frame)
                    moveUnitList.push_back(&unit);
            });
    }
    // Units move after the search is done, so that none is carried onto a strip still to be
    // searched.
    for (Unit* unit : moveUnitList)
        unit->GetObject().SetPosition(unit->RootPosition() + way);
}

void MovingPlatform::TurnAtEnd() {
    const bool isAtLast = positionCursor >= static_cast<float>(checkPoints.size() - 1);
    if (isRouteLooped) {
        // A loop goes on from point 0 without a stop, so the motion is smooth just when its last
        // point lies on the first.
        if (isAtLast) positionCursor = 0.0f;
    } else if (onCounterDirection ? positionCursor <= 0.0f : isAtLast) {
        onCounterDirection = !onCounterDirection;
        waitingTimer = stopTime;
    }
}

void MovingPlatform::UpdateSortingOrder() {
    lowestRow = MapConstants::CellOf(GetObject().LocalPosition().y);
    for (TileMoving* tile : tiles)
        tile->UpdateSortingOrder(lowestRow);
}

// ---- What it does to the cells below

void MovingPlatform::CheckTileOverlap(Vec2 moveOffset) {
    const Vec2 heading{SignOf(moveOffset.x), SignOf(moveOffset.y)};
    CoverLava(heading);
    OverlappedTiles.clear();
    for (const TileMoving* tile : tiles) {
        if (!tile->IsWall()) continue;
        // Vertical movement shifts the wall's place by the overhang, towards where it is heading.
        const Vec2 place = tile->GetObject().Position() + Vec2{0.0f, Overhang * heading.y};
        CoverWithWall(*tile, place);
        Crush(*tile, place, heading);
    }
    field->ReportOverlappedTiles(OverlappedTiles);
    field->ReportOverlappedTiles(OverlappedLavaTiles);
}

void MovingPlatform::CoverLava(Vec2 heading) {
    OverlappedLavaTiles.clear();
    for (TileMoving* tile : tiles) {
        if (!tile->IsPassable) continue;
        const Vec2 place = tile->GetObject().Position();
        Tile* under = field->GetTile(place.x, place.y + Overhang * heading.y);
        if (!IsOpenLava(under)) under = nullptr;
        if (under) AddOnce(OverlappedLavaTiles, *under);
        // The count changes just when the tile comes over another cell, so each added floor is
        // taken back once. A count also lets one platform tile enter a cell while another leaves
        // it.
        Tile* const before = std::exchange(tile->overlappedTile, under).Get();
        if (under == before) continue;
        if (before) before->AddPlatformFloors(-1);
        if (under) under->AddPlatformFloors(1);
    }
}

void MovingPlatform::CoverWithWall(const TileMoving& wall, Vec2 place) {
    constexpr float Reach = 0.45f * MapConstants::TileSize, Slack = 0.5f;
    constexpr std::size_t West = 4, South = 6;
    const auto covers = [&](float offset, std::size_t behind) {
        // A positive offset means that the wall lies right of the cell or above it, which leaves
        // the cell's near side open unless the next wall behind fills it. So 0.3 covers, 0.7 needs
        // that neighbour, and -0.7 is left to the wall on the other side.
        return offset >= -Slack && (offset <= Slack || wall.ConnectedTiles[behind]->IsWall());
    };
    // Reach stops a little short of half a tile, so a wall that merely grazes the next cell
    // doesn't count there.
    for (int row = MapConstants::CellOf(place.y - Reach); row <= MapConstants::CellOf(place.y + Reach);
         ++row) {
        for (int col = MapConstants::CellOf(place.x - Reach); col <= MapConstants::CellOf(place.x + Reach);
             ++col) {
            Tile* const cell = field->GetTile(row, col);
            if (!cell || (!cell->IsPassable && !cell->IsBarricade())) continue;
            const Vec2 offset = place - cell->LocalPosition();
            if (covers(offset.x, West) && covers(offset.y, South)) AddOnce(OverlappedTiles, *cell);
        }
    }
}

void MovingPlatform::Crush(const TileMoving& wall, Vec2 place, Vec2 heading) {
    constexpr float Half = MapConstants::TileHalfSize;
    // Without any movement this is the wall itself, and the next line returns.
    const TileMoving& ahead = *GetTile(wall.Row() + Truncate(heading.y), wall.Col() + Truncate(heading.x));
    if (ahead.IsWall()) return;
    const Vec2 next = ahead.GetObject().Position();
    const Tile* const cell = field->GetTile(next.x, next.y);
    if (!cell || (cell->tileType != TileType::Wall && !cell->IsBarricade())) return;
    // The ray starts just in front of the wall and is a quarter of a tile long; with no unit in
    // that gap, nobody is crushed.
    if (Physics::CastRay(place + heading * (Half + 0.1f), heading, Half * 0.5f, ActorDefine::ENEMY_LAYER)
            .empty())
        return;
    // Moving right, the area is three half tiles wide and reaches from the wall's back edge to
    // half a tile past its front.
    const Vec2 size{Half * (2.0f + std::abs(heading.x)), Half * (2.0f + std::abs(heading.y))};
    Trap::HitUnitWithRectangle<Unit>(place + heading * (Half * 0.5f), size, ActorDefine::ENEMY_LAYER,
                                     [](Unit& unit) {
                                         if (!unit.IsDie()) unit.Die(UnitDeathReason::CrushedByMovingWall);
                                     });
}
