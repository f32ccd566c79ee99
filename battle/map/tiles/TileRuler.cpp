#include "battle/map/tiles/TileRuler.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "data/tables/LevelSheets.h"
#include "engine/draw/Sprite.h"

namespace {

enum Direction : std::size_t { Right, UpRight, Up, UpLeft, Left, DownLeft, Down, DownRight };

const TileBase* Next(const TileBase& tile, std::size_t direction) {
    return tile.ConnectedTiles[direction];
}

bool IsWater(const TileBase& tile) {
    return tile.tileType == TileType::Lava;
}
bool IsPlank(const TileBase& tile) {
    return tile.tileType == TileType::DestroyableFloor && tile.IsDestroyable();
}
/// Tells whether the cell has something tall that throws a shadow: a wall or a gate.
bool IsTall(const TileBase* tile) {
    return tile && (tile->IsWall() || tile->IsStartingPoint);
}

/// Tells whether two walls meet at the cell.
bool IsCorner(const TileBase& tile) {
    return (IsTall(Next(tile, Up)) || IsTall(Next(tile, Down))) &&
           (IsTall(Next(tile, Left)) || IsTall(Next(tile, Right)));
}

/// Returns a random number that stays the same for a cell and a purpose.
std::uint32_t Draw(const TileBase& tile, std::uint32_t purpose) {
    std::uint32_t mixed = static_cast<std::uint32_t>(tile.look) * 2654435761u + purpose * 40503u;
    mixed ^= mixed >> 15;
    mixed *= 2246822519u;
    return mixed ^ (mixed >> 13);
}

int Reduced(int joined) {
    const auto has = [joined](std::size_t side) { return (joined >> side & 1) != 0; };
    for (const std::size_t corner : {UpRight, UpLeft, DownLeft, DownRight}) {
        if (!has(corner - 1) || !has((corner + 1) % 8)) joined &= ~(1 << corner);
    }
    return joined;
}

std::array<const Sprite*, 256> FindPieces(const std::string& folder) {
    std::array<const Sprite*, 256> pieces = {};
    for (int index = 0; index < 256; ++index) {
        const std::string digits = std::to_string(index);
        if (Reduced(index) == index)
            pieces[static_cast<std::size_t>(index)] =
                FindSprite(folder + std::string(3 - digits.size(), '0') + digits);
    }
    return pieces;
}

std::string TilesOf(int chapter) {
    return "tiles/c" + std::to_string(chapter) + "/";
}

constexpr std::array Toys = {"deco_marble", "deco_pencil", "deco_button", "deco_leaf", "deco_cushion"};

}  // namespace

TileRuler::TileRuler(const Chapter& chapter) {
    const std::string common = "tiles/common/";
    const std::string wall = TilesOf(chapter.wall), river = TilesOf(chapter.lava);
    floorFolder = TilesOf(chapter.floor);
    const std::string scenery = "pictures/scenery/c" + std::to_string(chapter.wall) + "/";
    walls = FindPieces(wall + "wall/");
    lands = FindPieces(wall + "land/");
    rivers = FindPieces(river + "river/");
    planks = FindPieces(common + "plank/");
    lanes = FindPieces(floorFolder + "lane/");
    areas = FindPieces(common + "reach/");
    for (std::size_t i = 0; i < 5; ++i) {
        const std::string number = std::to_string(i + 1);
        floors[i] = FindSprite(floorFolder + "floor_" + number);
        landThings[i] = FindSprite(scenery + "thing_" + number);
    }
    for (std::size_t i = 0; i < 3; ++i) {
        const std::string number = std::to_string(i + 1);
        dresses[i] = FindSprite(floorFolder + "dress_" + number);
        marks[i] = {FindSprite(wall + "wall_mark_" + number + "_front"),
                    FindSprite(wall + "wall_mark_" + number + "_top")};
        shimmers[i] = {FindSprite(river + "river_shimmer_" + number + "_0"),
                       FindSprite(river + "river_shimmer_" + number + "_1")};
    }
    shades = {};
    for (std::size_t i = 1; i < 8; ++i) {
        const std::string digits = {i & 4 ? '1' : '0', i & 2 ? '1' : '0', i & 1 ? '1' : '0'};
        shades[i] = FindSprite(common + "shade_" + digits);
    }
    movingMarks = {FindSprite(common + "wall_mark_moving_front"),
                   FindSprite(common + "wall_mark_moving_top")};
    landmark = FindSprite(scenery + "landmark");
    breakables = {FindSprite(common + "wall_breakable_1"), FindSprite(common + "wall_breakable_2")};
    spikes = {FindSprite(wall + "wall_spiked_down"), FindSprite(wall + "wall_spiked_left"),
              FindSprite(wall + "wall_spiked_up"), FindSprite(wall + "wall_spiked_right")};
    rails = {FindSprite(common + "rail_straight"), FindSprite(common + "rail_bend"),
             FindSprite(common + "rail_end")};
    trees = {FindSprite(floorFolder + "deco_tree"), FindSprite(floorFolder + "deco_tree_2"),
             FindSprite(floorFolder + "deco_tree_3")};
    std::ranges::transform(Toys, toys.begin(),
                           [this](const char* name) { return FindSprite(floorFolder + name); });
    wallShade = FindSprite(common + "shade_wall");
    gateMouth = FindSprite(common + "gate_mouth");
    gateArch = FindSprite(common + "gate_arch");
    spot = FindSprite(common + "spot");
    badSpot = FindSprite(common + "spot_bad");
}

template <class Joins>
int TileRuler::MatchIndex(const TileBase& tile, Joins joins) {
    int joined = 0;
    for (std::size_t direction = 0; direction < 8; ++direction) {
        const TileBase* next = Next(tile, direction);
        if (!next || joins(*next, direction)) joined |= 1 << direction;
    }
    return Reduced(joined);
}

namespace {

/// Returns the number of a wall's piece. It joins plain walls; breakable and spiked ones count only below it,
/// where they hide its front.
int WallIndex(const TileBase& tile) {
    return TileRuler::MatchIndex(tile, [](const TileBase& next, std::size_t direction) {
        const bool isBelow = direction == DownLeft || direction == Down || direction == DownRight;
        return next.tileType == TileType::Wall || (isBelow && IsTall(&next));
    });
}

}  // namespace

const Sprite* TileRuler::Floor(const TileBase& tile) const {
    constexpr std::array<std::size_t, 8> Odds = {0, 0, 1, 1, 2, 2, 3, 4};
    return floors[Odds[Draw(tile, 1) % Odds.size()]];
}

const Sprite* TileRuler::River(const TileBase& tile) const {
    if (!IsWater(tile) && !IsPlank(tile)) return nullptr;  // the water runs on under planks
    return rivers[static_cast<std::size_t>(
        MatchIndex(tile, [](const TileBase& next, std::size_t) { return IsWater(next) || IsPlank(next); }))];
}

const Sprite* TileRuler::Shimmer(const TileBase& tile, int phase) const {
    return IsWater(tile) ? shimmers[Draw(tile, 2) % shimmers.size()][static_cast<std::size_t>(phase)]
                         : nullptr;
}

const Sprite* TileRuler::Plank(const TileBase& tile) const {
    if (!IsPlank(tile)) return nullptr;
    return planks[static_cast<std::size_t>(
        MatchIndex(tile, [](const TileBase& next, std::size_t) { return IsPlank(next); }))];
}

const Sprite* TileRuler::Lane(const TileBase& tile) const {
    const bool isOnFelt = tile.tileType == TileType::Floor || tile.tileType == TileType::Portal;
    if (!tile.isLane || !isOnFelt) return nullptr;
    return lanes[static_cast<std::size_t>(
        MatchIndex(tile, [](const TileBase& next, std::size_t) { return next.isLane; }))];
}

const Sprite* TileRuler::Rail(const TileBase& tile, float& degrees) const {
    enum Piece : std::size_t { Straight, Bend, End };
    struct Look {
        Piece piece;
        float degrees;
    };
    // The index adds up the rails around: 1 to the right, 2 above, 4 to the left and 8 below.
    static constexpr std::array<Look, 16> Looks = {{{Straight, 0.0f},
                                                    {End, 90.0f},
                                                    {End, 180.0f},
                                                    {Bend, 90.0f},
                                                    {End, -90.0f},
                                                    {Straight, 90.0f},
                                                    {Bend, 180.0f},
                                                    {Straight, 90.0f},
                                                    {End, 0.0f},
                                                    {Bend, 0.0f},
                                                    {Straight, 0.0f},
                                                    {Straight, 0.0f},
                                                    {Bend, -90.0f},
                                                    {Straight, 90.0f},
                                                    {Straight, 0.0f},
                                                    {Straight, 0.0f}}};
    if (tile.tileType != TileType::Rail) return nullptr;
    std::size_t joined = 0;
    for (std::size_t i = 0; i < 4; ++i) {
        const TileBase* next = Next(tile, 2 * i);
        if (next && (next->tileType == TileType::Rail || next->railTileType != RailTileType::None))
            joined |= 1u << i;
    }
    degrees = Looks[joined].degrees;
    return rails[Looks[joined].piece];
}

const Sprite* TileRuler::Obstacle(const TileBase& tile) const {
    constexpr std::array<std::size_t, 5> Odds = {0, 0, 1, 1, 2};
    return tile.tileType == TileType::Obstacle ? trees[Odds[Draw(tile, 12) % Odds.size()]] : nullptr;
}

bool TileRuler::IsMirrored(const TileBase& tile) {
    return tile.tileType == TileType::Obstacle && Draw(tile, 13) % 2 == 0;
}

const Sprite* TileRuler::Dress(const TileBase& tile) const {
    const bool isFree = tile.tileType == TileType::Floor && !tile.isLane && !tile.IsStartingPoint &&
                        !tile.InstalledTrap && !tile.decoration && tile.pictures.empty();
    if (!isFree) return nullptr;
    if (IsCorner(tile) && Draw(tile, 10) % 4 == 0) return toys[Draw(tile, 11) % toys.size()];
    return Draw(tile, 3) % 9 == 0 ? dresses[Draw(tile, 4) % dresses.size()] : nullptr;
}

const Sprite* TileRuler::Shade(const TileBase& tile) const {
    if (tile.IsWall()) return nullptr;
    const TileBase* left = Next(tile, Left);
    // Planks throw a shadow on the water too.
    const bool isLeftTall = IsTall(left) || (IsWater(tile) && left && IsPlank(*left));
    return shades[(IsTall(Next(tile, Up)) ? 4u : 0u) | (IsTall(Next(tile, UpLeft)) ? 2u : 0u) |
                  (isLeftTall ? 1u : 0u)];
}

const Sprite* TileRuler::WallShade(const TileBase& tile) const {
    if (!tile.IsWall() || !IsTall(Next(tile, Left))) return nullptr;
    const bool isJoined = tile.tileType == TileType::Wall && (WallIndex(tile) >> Left & 1) != 0;
    return isJoined ? nullptr : wallShade;
}

const Sprite* TileRuler::Wall(const TileBase& tile) const {
    if (!tile.IsWall()) return nullptr;
    const int index = WallIndex(tile);
    if (tile.tileType == TileType::DestroyableWall) return breakables[index >> Down & 1];
    if (tile.tileType == TileType::SpikedWall)
        return spikes[static_cast<std::size_t>(static_cast<const Tile&>(tile).Direction)];
    return walls[static_cast<std::size_t>(index)];
}

const Sprite* TileRuler::WallMark(const TileBase& tile) const {
    if (tile.tileType != TileType::Wall) return nullptr;
    if (tile.IsTileMoving) return movingMarks[WallIndex(tile) >> Down & 1];
    if (Draw(tile, 5) % 6 != 0) return nullptr;
    const auto [row, col] = Field::GetPositionFromHash(tile.look);
    const std::size_t motif =
        static_cast<std::size_t>(col + 2 * row) % marks.size();  // never two alike side by side
    return marks[motif][WallIndex(tile) >> Down & 1];
}

bool TileRuler::IsLand(const TileBase& tile) {
    if (tile.tileType != TileType::Wall || tile.IsTileMoving || tile.InstalledTrap) return false;
    return std::ranges::all_of(tile.ConnectedTiles, [&](const TileBase* next) {
        return next ? next->IsWall() : tile.field != nullptr;  // a piece that is only shown ends in water
    });
}

bool TileRuler::IsInLand(const TileBase* corner) {
    return corner && corner->IsWall();
}

int TileRuler::LandIndexBeyond(const Field& field, int row, int col) {
    constexpr std::array<std::array<int, 2>, 8> Steps = {
        {{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}}};
    int joined = 0;
    for (std::size_t direction = 0; direction < Steps.size(); ++direction) {
        const Tile* next = field.GetTile(row + Steps[direction][0], col + Steps[direction][1]);
        if (!next || !next->IsWall() || IsLand(*next)) joined |= 1 << direction;
    }
    return Reduced(joined);
}

const Sprite* TileRuler::Land(const TileBase& tile) const {
    return lands[static_cast<std::size_t>(
        MatchIndex(tile, [](const TileBase& next, std::size_t) { return IsLand(next); }))];
}

const Sprite* TileRuler::LandThing(const TileBase& tile, Vec2& offset) const {
    constexpr std::size_t Plants = 2;  // or rocks: the first things, which may stand close together
    constexpr float Reach = 0.06f * MapConstants::TileSize;
    if (!tile.pictures.empty() || tile.decoration) return nullptr;
    const auto aside = [&](std::uint32_t purpose) {
        return Reach * (static_cast<float>(Draw(tile, purpose) % 101) / 50.0f - 1.0f);
    };
    offset = {aside(6), aside(7)};
    const auto [row, col] = Field::GetPositionFromHash(tile.look);
    const bool isRare = (col + 2 * row) % 5 == 0;  // never two side by side
    if (isRare) return landThings[Plants + static_cast<std::size_t>(row) % (landThings.size() - Plants)];
    return Draw(tile, 8) % 2 == 0 ? landThings[Draw(tile, 9) % Plants] : nullptr;
}

const Sprite* TileRuler::SkillArea(const TileBase& tile) const {
    if (tile.skillImage == SkillImage::None) return nullptr;
    return areas[static_cast<std::size_t>(MatchIndex(
        tile, [](const TileBase& next, std::size_t) { return next.skillImage != SkillImage::None; }))];
}

const Sprite* TileRuler::SkillSpot(const TileBase& tile) const {
    if (tile.skillImage == SkillImage::Rectangle) return spot;
    return tile.skillImage == SkillImage::InvalidTip ? badSpot : nullptr;
}

const Sprite* TileRuler::Decoration(const std::string& name) const {
    return FindSprite(floorFolder + name.substr(name.find('/') + 1));
}
