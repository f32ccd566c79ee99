#include <gtest/gtest.h>

#include "battle/map/field/Lanes.h"
#include "battle/map/tiles/GateWay.h"
#include "battle/map/tiles/Landmark.h"
#include "battle/map/tiles/TileRuler.h"
#include "tests/battle/map/TestField.h"

/// Grass over a cell that can be built on would hide it from the player.
TEST(Land, GrowsOnlyWhereNothingCanBeBuilt) {
    TestField map("11111111 11111111 1111A111 11111011 11@11911 11111111 11111111 11111121");
    int count = 0;
    for (const Tile* tile : map.field.Tiles()) {
        if (!TileRuler::IsLand(*tile)) continue;
        ++count;
        EXPECT_FALSE(tile->IsTrapBuildAvailable()) << "row " << tile->Row() << ", column " << tile->Col();
        EXPECT_FALSE(tile->IsOnlyDemoTrapBuildAvailable())
            << "row " << tile->Row() << ", column " << tile->Col();
    }
    EXPECT_GT(count, 0);

    const Tile& besideWall = *map.field.GetTile(3, 1);
    EXPECT_TRUE(TileRuler::IsLand(besideWall));
    map.field.GetTile(3, 2)->DestroyTile();
    EXPECT_TRUE(besideWall.IsTrapBuildAvailable());
    EXPECT_FALSE(TileRuler::IsLand(besideWall)) << "once the wall beside it is broken";
}

/// Half a castle behind a button looks like a fault.
TEST(Land, HasItsLandmarkWhereNothingCoversIt) {
    TestField map("1111111 1111111 1111111 1111111 111A111 1110111 1119111 1111111 1111111 1111111 1111111");
    Grid<const TileBase*> tiles(map.field.Height(), map.field.Width());
    std::ranges::copy(map.field.Tiles(), tiles.begin());
    constexpr float Width = 7 * MapConstants::TileSize, Height = 3 * MapConstants::TileSize;
    const Rect below = {0.0f, 0.0f, Width, Height}, above = {0.0f, 8 * MapConstants::TileSize, Width, Height};
    EXPECT_EQ(Landmark::Find(tiles, {above}).row, 0);
    EXPECT_EQ(Landmark::Find(tiles, {below}).row, 8);
    EXPECT_FALSE(Landmark::Find(tiles, {above, below}).IsThere());
}

/// Otherwise enemies would come out through the back of the arch.
TEST(Gates, OpenToTheLaneEvenWhereFloorLiesBelowThemToo) {
    TestField map("111 191 101 101 1A1 101 111");
    for (Tile* cell : FindLanes(map.field))
        cell->isLane = true;
    EXPECT_EQ(GateWay(*map.field.GetTile(2, 1)).out.y, 1.0f);
}
