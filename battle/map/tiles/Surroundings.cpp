/*
 * Paints what lies around the battlefield, from back to front: the sea, then a floating board,
 * then land that carries the map's edge outwards. Init looks up the sprites and sets landCells, on
 * which the rest depends: with 0 there is neither board nor land, and the sea reaches the map.
 * Draw reads the map's size each time, but the broken edge pieces in `ends` are gathered by Init,
 * which must run again for them to follow a map that changes size.
 */
#include "battle/map/tiles/Surroundings.h"

#include <algorithm>
#include <cstdlib>

#include "battle/map/field/Field.h"
#include "battle/map/tiles/TileRuler.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"

namespace {

constexpr float Margin = MapConstants::TileSize * 10.0f;
constexpr int Waves = 90;
constexpr int LandCells = 10;  // at each side: as far as fingers move the view
// Goes with InPixels: areas to be tiled are given in pixels, and this scales them back to their
// place in the world.
constexpr Affine Pixels{{WorldPerPixel, 0.0f}, {0.0f, WorldPerPixel}, {}};
constexpr int LavaChapter = 103;
constexpr Color Ink{0.165f, 0.118f, 0.184f};
constexpr Color DeepSea{0.035f, 0.192f, 0.294f};
constexpr Color DeepLava{0.247f, 0.0f, 0.008f};

Rect Grown(const Rect& box, float by) {
    return {box.x - by, box.y - by, box.width + 2.0f * by, box.height + 2.0f * by};
}

Rect InPixels(const Rect& box) {
    return {box.x / WorldPerPixel, box.y / WorldPerPixel, box.width / WorldPerPixel,
            box.height / WorldPerPixel};
}

/// Draws a frame that is clear at `inner` and reaches its fullest colour at `outer`.
void AddFrame(DrawList& list, const Rect& inner, const Rect& outer, Color color, float fullest = 1.0f) {
    // The first four corners are the inner ones and the last four the outer, both from the lower
    // left anticlockwise. Each side of the frame is two triangles, such as 0, 1, 5 and 0, 5, 4 for
    // the lower one; the middle stays empty.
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
    // The map's lower left cell decides for all four sides.
    landCells = TileRuler::IsInLand(battlefield.GetTile(0, 0)) ? LandCells : 0;
    const Chapter* row = DataManager::Instance().GetData<Chapter>(chapter);
    const std::string river = "tiles/c" + std::to_string(row ? row->lava : 1) + "/";
    const std::string theme = "c" + std::to_string(row ? row->wall : 1) + "/";
    sea = FindSprite(river + "river/255");
    wave = FindSprite(river + "river_shimmer_1_0");
    // In the order of the index that RiverOn computes: neither neighbour joined, the first, the
    // second, both. The numbers add up bits as in AddSlabPiece: 017 is 1 + 16, right and left; 031
    // adds the three above, 241 the three below.
    riversBeside = {FindSprite(river + "river/017"), FindSprite(river + "river/031"),
                    FindSprite(river + "river/241"), sea};
    riversAbove = {FindSprite(river + "river/068"), FindSprite(river + "river/199"),
                   FindSprite(river + "river/124"), sea};
    land = FindSprite("tiles/" + theme + "land/255");
    rim = FindSprite("tiles/common/border");
    for (std::size_t i = 0; i < things.size(); ++i)
        things[i] = FindSprite("pictures/scenery/" + theme + "thing_" + std::to_string(i + 1));
    // Needs field and landCells, which are set above.
    FindEnds("tiles/" + theme);
    darkness = chapter == LavaChapter ? DeepLava : DeepSea;
    // The camera isn't tested for null, here or in DrawLand, so a main camera has to exist by now.
    FindMainCamera()->background = darkness;  // seen beside a long map when fingers show all of it
    sortingLayer = SortingLayer::Default;
}

void Surroundings::FindEnds(const std::string& chapterTiles) {
    constexpr int Whole = 255;
    wall = FindSprite(chapterTiles + "wall/255");
    ends.clear();
    if (landCells == 0) return;
    // Runs one cell beyond the map on each side. Cells of the map itself count as whole and drop
    // out, so only the ring around it can yield ends; whole ones there need no piece, as DrawShore
    // tiles plain land everywhere.
    for (int row = -1; row <= field->Height(); ++row) {
        for (int col = -1; col <= field->Width(); ++col) {
            const int index = field->GetTile(row, col) ? Whole : TileRuler::LandIndexBeyond(*field, row, col);
            if (index == Whole) continue;
            const std::string digits = std::to_string(index);
            ends.push_back(
                {row, col,
                 FindSprite(chapterTiles + "land/" + std::string(3 - digits.size(), '0') + digits)});
        }
    }
}

void Surroundings::Draw(DrawList& list) {
    const Rect map = {0.0f, 0.0f, static_cast<float>(field->Width()) * MapConstants::TileSize,
                      static_cast<float>(field->Height()) * MapConstants::TileSize};
    const Rect board = Grown(map, static_cast<float>(landCells) * MapConstants::TileSize);
    DrawSea(list, board);
    if (landCells > 0) DrawBoard(list, board);
    DrawLand(list, map, board);
}

void Surroundings::DrawSea(DrawList& list, const Rect& board) const {
    const Rect box = Grown(board, Margin);
    list.AddTiled(sea, Pixels, InPixels(box));
    for (int i = 0; i < Waves; ++i) {
        // Spread evenly, without any pattern that catches the eye.
        const Vec2 share = {std::fmod(0.7548777f * static_cast<float>(i), 1.0f),
                            std::fmod(0.5698403f * static_cast<float>(i), 1.0f)};
        list.Add(wave, Affine::From({box.x + box.width * share.x, box.y + box.height * share.y}, 0.0f,
                                    {WorldPerPixel, WorldPerPixel}));
    }
    // Drawn over sea and waves: clear at the board and solid at the box's edge, so the end of the
    // sea melts into the camera's background of the same colour.
    AddFrame(list, board, box, darkness);
}

/// Draws the battlefield as a thick board that floats.
void Surroundings::DrawBoard(DrawList& list, const Rect& board) const {
    constexpr float Shadow = 0.9f, Thickness = 0.36f, Edge = 0.045f;
    constexpr Color Wood{0.42f, 0.259f, 0.149f}, LightWood{0.659f, 0.439f, 0.239f};
    // Here the clear rectangle is the larger one, so the shadow is darkest along the board and
    // fades outwards.
    AddFrame(list, Grown(board, Shadow), {board.x, board.y - Thickness, board.width, board.height}, Ink,
             0.6f);
    const auto fill = [&](const Rect& box, Color color) {
        list.AddStretched(nullptr, {}, box, {.color = color});
    };
    // Larger than the board and its front by Edge on each side. What the later fills leave
    // uncovered remains as an outline.
    fill({board.x - Edge, board.y - Thickness - Edge, board.width + 2.0f * Edge,
          board.height + Thickness + 2.0f * Edge},
         Ink);
    // Stops short of the board by Edge, which leaves a dark line between the land and the wood.
    // The lighter strip then covers the upper half of this one.
    fill({board.x, board.y - Thickness, board.width, Thickness - Edge}, Wood);
    fill({board.x, board.y - 0.5f * Thickness, board.width, 0.5f * Thickness - Edge}, LightWood);
}

/// Draws the land that goes on around the map, darker with distance. A phone shows little of it.
void Surroundings::DrawLand(DrawList& list, const Rect& map, const Rect& board) const {
    const Rect seen = FindMainCamera()->VisibleRect();
    const auto cellsWithin = [this](float size) {
        // Counts the cells by which the view reaches past the map: 2.3 cells become 3, and a view
        // that ends inside the map gives a negative size and thus 0.
        return std::clamp(Ceiling(size / MapConstants::TileSize), 0, landCells);
    };
    const int left = cellsWithin(map.x - seen.x), right = cellsWithin(seen.Right() - map.Right());
    const int below = cellsWithin(map.y - seen.y), above = cellsWithin(seen.Top() - map.Top());
    const int width = field->Width(), height = field->Height();
    // The strips above and below take in the corners and those at the sides only the map's own
    // rows, so no cell is drawn twice.
    DrawShore(list, height, height + above, -left, width + right);
    DrawShore(list, 0, height, -left, 0);
    DrawShore(list, 0, height, width, width + right);
    DrawShore(list, -below, 0, -left, width + right);
    if (left + right + below + above > 0) AddFrame(list, map, board, Ink, 0.35f);
}

/// Draws the cells from the first row and column up to, but without, the end, counted like those of the map.
void Surroundings::DrawShore(DrawList& list, int firstRow, int endRow, int firstCol, int endCol) const {
    if (firstRow == endRow || firstCol == endCol) return;
    constexpr float Cell = MapConstants::TileSize;
    const auto add = [&](const Sprite* picture, int row, int col, float degrees = 0.0f) {
        const Vec2 middle = {static_cast<float>(col) + 0.5f, static_cast<float>(row) + 0.5f};
        list.Add(picture, Affine::From(middle * Cell, degrees, {WorldPerPixel, WorldPerPixel}));
    };
    list.AddTiled(land, Pixels,
                  InPixels({static_cast<float>(firstCol) * Cell, static_cast<float>(firstRow) * Cell,
                            static_cast<float>(endCol - firstCol) * Cell,
                            static_cast<float>(endRow - firstRow) * Cell}));
    for (const End& end : ends) {
        if (end.row < firstRow || end.row >= endRow || end.col < firstCol || end.col >= endCol) continue;
        // The wall goes on top of the tiled land, and the land's edge piece on top of the wall, so
        // the wall shows where that piece is open.
        add(wall, end.row, end.col);
        add(end.land, end.row, end.col);
    }
    // From the top row down, so that a tall thing overlaps what stands in the row behind it.
    for (int row = endRow - 1; row >= firstRow; --row) {
        for (int col = firstCol; col < endCol; ++col) {
            const Sprite* river = RiverOn(row, col);
            if (const Sprite* thing = river ? river : ThingOn(row, col)) add(thing, row, col);
            // Only the outermost rows of the board have a rim: with 20 rows of map and 10 of land
            // these are 29 and, turned upside down, -10.
            if (row == field->Height() + landCells - 1) add(rim, row, col);
            if (row == -landCells) add(rim, row, col, 180.0f);
        }
    }
}

/// Gives the piece of a river that has left the map and runs straight on; null where none does.
const Sprite* Surroundings::RiverOn(int row, int col) const {
    const auto isWater = [this](int atRow, int atCol) {
        // Clamping finds the nearest cell of the map's edge, so the cell at row 3, column -4 is
        // water when that at row 3, column 0 is. This is what makes a river run straight on.
        const Tile* edge = field->GetTile(std::clamp(atRow, 0, field->Height() - 1),
                                          std::clamp(atCol, 0, field->Width() - 1));
        return edge->tileType == TileType::Lava;
    };
    if (!isWater(row, col)) return nullptr;
    const auto piece = [](bool isFirstJoined, bool isSecondJoined) {
        return (isFirstJoined ? 1U : 0U) + (isSecondJoined ? 2U : 0U);
    };
    const bool isBeside = row >= 0 && row < field->Height();
    // Beside the map a river flows sideways, so only the cells above and below can differ;
    // elsewhere only those to the right and left. Water in edge rows 3 and 4 but not in 2 gives
    // row 3 index 1, the piece joined above.
    return isBeside ? riversBeside[piece(isWater(row + 1, col), isWater(row - 1, col))]
                    : riversAbove[piece(isWater(row, col + 1), isWater(row, col - 1))];
}

/// Chooses what stands on a cell of that land: like on the map, mostly plants, and larger things never side
/// by side.
const Sprite* Surroundings::ThingOn(int row, int col) const {
    // Larger things are 11 columns apart in a row and shift by 2 from one row to the next.
    // Neighbouring cells, corners included, differ by 1 to 3 in this sum, so two of them can't
    // both be multiples of 11. abs is needed because rows below the map are negative.
    if ((col + 2 * row) % 11 == 0) return things[static_cast<std::size_t>(2 + std::abs(row % 3))];
    // Mixes the cell's position into a number instead of drawing lots, so a cell keeps its plant
    // in every frame without anything being stored. Unsigned arithmetic makes negative cells and
    // overflow wrap in a defined way.
    std::uint32_t lot = static_cast<std::uint32_t>(col * 256 + row) * 2654435761u;
    lot = (lot ^ lot >> 15) * 2246822519u;
    // The two highest bits are both 0 for about one cell in four, which gets a plant; the next bit
    // chooses between the first two pictures.
    return lot >> 30 == 0 ? things[lot >> 29 & 1] : nullptr;
}
