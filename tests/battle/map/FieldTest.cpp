#include <gtest/gtest.h>

#include "battle/map/field/PathWisp.h"
#include "battle/map/format/FormatMapData.h"
#include "battle/map/tiles/Tile_Destroyable.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Template.h"
#include "tests/battle/map/TestField.h"

namespace {

std::vector<std::pair<int, int>> PlacesOf(const std::vector<TileBase*>& tiles) {
    std::vector<std::pair<int, int>> places;
    for (const TileBase* tile : tiles)
        places.emplace_back(tile->Row(), tile->Col());
    return places;
}

}  // namespace

TEST(Field, ReadsStartsFinishesAndRoutes) {
    const TestField small("1111 1A91 1111");
    EXPECT_EQ(small.field.Width(), 4);
    EXPECT_EQ(small.field.Height(), 3);
    EXPECT_TRUE(small.field.GetTile(1, 1)->IsStartingPoint);
    EXPECT_TRUE(small.field.GetTile(1, 2)->IsFinishPoint);
    EXPECT_EQ(small.field.GetTile(1, 2)->tileType, TileType::Portal);
    EXPECT_EQ(small.field.GetRouteInfo(0).StartingPoints.size(), 1u);
    EXPECT_EQ(small.field.GetRouteInfo(0).FinishPoints.size(), 1u);
    EXPECT_FALSE(small.field.IsRouteExists(RouteInfo::Boss));
    EXPECT_TRUE(small.field.IsRouteExists(RouteInfo::Barricades));
    EXPECT_FALSE(small.field.IsRouteExists(RouteInfo::DestroyableWalls));
}

TEST(Field, BossesTakeTheSecondRoute) {
    const TestField two("AB98", {{"A", "9"}, {"B", "1", "8"}});
    const RouteInfo& boss = two.field.GetRouteInfo(RouteInfo::Boss);
    EXPECT_EQ(boss.StartPointID, 11);
    EXPECT_EQ(boss.CheckPointID, 1);
    EXPECT_EQ(boss.FinishPointID, 8);
    EXPECT_EQ(boss.StartingPoints, two.field.GetRouteInfo(1).StartingPoints);
    EXPECT_EQ(boss.FinishPoints, two.field.GetRouteInfo(1).FinishPoints);
}

TEST(Field, AMapWithOneStartAndNoFinishIsALoop) {
    MapDataStruct map;
    map.Routes.emplace();
    map.Field = {{"000000", "000000", "0A0000", "000000"}};
    map.LineFlowPoint = {{{1, 1}, {1, 5}, {3, 5}}};
    const TestField loop(map);
    for (const auto& [route, row, col] : {std::tuple{10, 1, 5}, std::tuple{11, 3, 5}, std::tuple{12, 1, 1}})
        EXPECT_EQ(loop.field.GetRouteInfo(route).FinishPoints, std::vector{loop.field.GetTile(row, col)});
}

TEST(Field, EveryCharacterMakesItsTile) {
    TestField row("0123456#@<MW{}a");
    constexpr std::array Types = {
        TileType::Floor,           TileType::Wall,       TileType::Lava,       TileType::Portal,
        TileType::Floor,           TileType::Obstacle,   TileType::Rail,       TileType::DestroyableFloor,
        TileType::DestroyableWall, TileType::Floor,      TileType::SpikedWall, TileType::SpikedWall,
        TileType::SpikedWall,      TileType::SpikedWall, TileType::Floor};
    for (int col = 0; col < row.field.Width(); ++col)
        EXPECT_EQ(row.field.GetTile(0, col)->tileType, Types[static_cast<std::size_t>(col)])
            << "column " << col;
    constexpr std::array Facings = {Direction::Up, Direction::Down, Direction::Left, Direction::Right};
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(row.field.GetTile(0, 10 + i)->Direction, Facings[static_cast<std::size_t>(i)]);
    EXPECT_EQ(row.field.StartPoints().at('a').front()->StartPointID, 10);
}

TEST(Field, WeightLayersKeepTheirNumbers) {
    MapDataStruct map;
    map.Routes.emplace();
    map.Field = {{"000000"}};
    map.Weights.emplace();
    (*map.Weights)[1] = {"!@#$%x"};
    const TestField weighted(map);
    constexpr std::array Weights = {2, 1000, 2000, 3000, 4000, 0};
    for (int col = 0; col < 6; ++col)
        EXPECT_EQ(weighted.field.GetTile(0, col)->BonusWeight[1], Weights[static_cast<std::size_t>(col)]);
}

TEST(Field, PointsBeyondTheEdgeAreOutside) {
    const TestField map("00 00");
    EXPECT_EQ(map.field.GetTile(1.19f, 1.21f), map.field.GetTile(1, 0));
    for (const Vec2 outside : {Vec2{-0.1f, 0.5f}, Vec2{0.5f, -0.1f}, Vec2{2.41f, 0.5f}, Vec2{0.5f, 2.41f}})
        EXPECT_EQ(map.field.GetTile(outside.x, outside.y), nullptr) << outside.x << ", " << outside.y;
}

TEST(Field, ShapesReachTheirCells) {
    using Shape = Field::GetRangeTileType;
    const TestField map(
        "000000000000 000000000000 000000000000 000000000000 000000000000 000000000000 000000000000 "
        "000000000000 "
        "000000000000");
    const auto reach = [&](int range, Shape shape) {
        std::vector<TileBase*> found;
        map.field.FindRangeTile(map.field.GetTile(4, 7), range, shape, found);
        return PlacesOf(found);
    };
    using Places = std::vector<std::pair<int, int>>;
    EXPECT_EQ(reach(3, Shape::HorizontalOnce), (Places{{4, 7}, {4, 6}, {4, 8}}));
    EXPECT_EQ(reach(3, Shape::Cross), (Places{{4, 7}, {3, 7}, {5, 7}, {4, 6}, {4, 8}}));
    EXPECT_EQ(reach(2, Shape::Cross), (Places{{4, 7}}));
    const Places square = reach(4, Shape::Sudoku);
    EXPECT_EQ(square.size(), 16u);
    EXPECT_EQ(square[1], (std::pair{5, 6}));
    EXPECT_EQ(square.back(), (std::pair{2, 9}));
}

TEST(Field, ClosedCellsPushAway) {
    const TestField map("100 100 000");
    const Vec2 middle = Field::GetTilePosition(1, 1);
    const auto push = [&](float dx, float dy) {
        return map.field.GetObstacleAvoidance(middle.x + dx, middle.y + dy, false);
    };
    EXPECT_EQ(push(0.0f, 0.0f), Vec2{});
    EXPECT_NEAR(push(-0.05f, 0.0f).x, 0.22f, 0.01f);
    EXPECT_EQ(push(0.3f, 0.3f), Vec2{});
    const Vec2 corner = map.field.GetObstacleAvoidance(middle.x - 0.3f, middle.y - 1.2f + 0.3f, false);
    EXPECT_GT(corner.x, 0.0f);
    EXPECT_LT(corner.y, 0.0f);
}

TEST(Field, AWispTakesTheWayOfThoseWhoWalkOrFly) {
    for (const bool isFlying : {false, true}) {
        TestField map("00000 02220 A2229");
        const Ref<Object> wisp = &Instantiate("PathWisp", &map.field.GetObject());
        wisp->Get<PathWisp>().Init(map.field, *map.field.GetTile(0, 0), 0, PathWispType::Normal, isFlying);
        bool crossedLava = false;
        Vec2 place;
        for (int frame = 0; wisp && frame < 600; ++frame, map.RunFrames(1)) {
            place = wisp->Position();
            crossedLava |= map.field.GetTile(place.x, place.y)->IsLava();
        }
        EXPECT_FALSE(wisp);
        EXPECT_EQ(crossedLava, isFlying);
        EXPECT_EQ(map.field.GetTile(place.x, place.y), map.field.GetTile(0, 4));
    }
}

TEST(Field, ManyChangesInAFrameLeadEverybodyAnewOnce) {
    TestField map("A0000 00000 00009");
    GameManager::Instance().gameTime = 1.0f;
    const int before = map.field.FlowFieldUniqueIndex();
    map.field.GetTile(1, 1)->ChangeTileType(TileType::Wall, true);
    map.field.GetTile(1, 2)->ChangeTileType(TileType::Lava, true);
    map.RunFrames(3);
    EXPECT_EQ(map.field.FlowFieldUniqueIndex(), before + 1);
    EXPECT_EQ(map.field.GetFlowField(0)->GetIntegrationValue(1, 1), FlowField::Unreachable);
}

TEST(Field, BarricadesTurnUnitsAwayOrAreTheirAim) {
    TestField map("A000 0100 0009");
    GameManager::Instance().gameTime = 1.0f;
    const FlowField& way = *map.field.GetFlowField(0);
    const FlowField& toBarricades = *map.field.GetFlowField(RouteInfo::Barricades);
    const int before = map.field.FlowFieldUniqueIndex();

    ASSERT_TRUE(map.field.InstallTrap(map.field.GetTile(2, 1), TrapType::Barricade, Direction::Up, 0));
    EXPECT_FALSE(map.field.InstallTrap(map.field.GetTile(2, 1), TrapType::Spike, Direction::Up, 0));
    map.field.GetTile(0, 3)->MatchImage();
    map.RunFrames(2);
    EXPECT_EQ(map.field.FlowFieldUniqueIndex(), before + 1);
    EXPECT_EQ(way.GetFlowVector(false, 2, 0), 6);

    ASSERT_TRUE(map.field.InstallTrap(map.field.GetTile(1, 0), TrapType::Barricade, Direction::Up, 0));
    map.RunFrames(1);
    EXPECT_EQ(way.GetFlowVector(false, 2, 0), FlowField::NoDirection);
    EXPECT_NE(toBarricades.GetFlowVector(false, 2, 0), FlowField::NoDirection);

    map.field.RemoveTrap(map.field.GetTile(2, 1));
    map.RunFrames(1);
    EXPECT_EQ(way.GetFlowVector(false, 2, 0), 0);
    EXPECT_EQ(map.field.TrapTiles().size(), 1u);

    GameManager::Instance().SetGameState(GameStateStruct::MapChange);
    map.RunFrames(1);
    map.field.RemoveTrap(map.field.GetTile(1, 0));
    GameManager::Instance().SetGameState(GameStateStruct::Gaming);
    map.RunFrames(1);
    EXPECT_EQ(way.GetFlowVector(false, 1, 0), 6);
}

TEST(Field, ABrokenWallOpensAWayAndABrokenFloorClosesIt) {
    TestField map("A@#9");
    const FlowField& way = *map.field.GetFlowField(0);
    EXPECT_EQ(way.GetFlowVector(false, 0, 0), FlowField::NoDirection);
    EXPECT_EQ(map.field.GetFlowField(RouteInfo::DestroyableWalls)->GetFlowVector(false, 0, 0), 0);

    auto* wall = dynamic_cast<Tile_Destroyable*>(map.field.GetTile(0, 1));
    wall->BeAttack(wall->MaxHp() * 0.5f, UnitDeathReason::Damage);
    EXPECT_TRUE(wall->IsWall());
    wall->BeAttack(wall->CurrentHp(), UnitDeathReason::Damage);
    EXPECT_TRUE(wall->IsDie());
    map.RunFrames(1);
    EXPECT_EQ(way.GetFlowVector(false, 0, 0), 0);
    EXPECT_FALSE(map.field.GetFlowField(RouteInfo::DestroyableWalls)->Enabled);

    auto* floor = dynamic_cast<Tile_Destroyable*>(map.field.GetTile(0, 2));
    floor->BeAttack(1000.0f, UnitDeathReason::Explode);
    map.RunFrames(1);
    EXPECT_EQ(floor->tileType, TileType::Lava);
    EXPECT_EQ(way.GetFlowVector(false, 0, 0), FlowField::NoDirection);
    EXPECT_EQ(way.GetFlowVector(true, 0, 0), 0);
}

TEST(Field, GrowsAtAnySide) {
    TestField map("A09");
    Tile* start = map.field.GetTile(0, 0);
    Grid<Tile*> grown(2, 5, nullptr);
    for (int col = 0; col < 3; ++col) {
        Tile* tile = map.field.GetTile(0, col);
        tile->SetRow(1);
        tile->SetCol(col + 1);
        grown(1, col + 1) = tile;
    }
    for (int row = 0; row < 2; ++row) {
        for (int col = 0; col < 5; ++col) {
            if (!grown(row, col))
                grown(row, col) = map.field.SetTile(row, col, TileType::Floor, false, false);
        }
    }
    map.field.SetTiles(std::move(grown));
    EXPECT_EQ(map.field.GetTile(1, 1), start);
    EXPECT_EQ(start->LocalPosition(), Field::GetTilePosition(1, 1));
    EXPECT_EQ(map.field.GetFlowField(0)->GetFlowVector(false, 1, 1), 0);
    EXPECT_EQ(map.field.GetFlowField(0)->GetIntegrationValue(0, 0), 4);
}

TEST(Field, NothingPointsAtARemovedTile) {
    TestField map("A009");
    Tile& middle = *map.field.GetTile(0, 1);
    const int way = map.field.WayToTile(middle).RouteIndex;
    map.field.RemoveTile(&middle);
    map.field.RemoveTile(map.field.GetTile(0, 3));
    EXPECT_FALSE(map.field.GetTile(0, 1));
    EXPECT_FALSE(map.field.GetTile(0, 0)->ConnectedTiles[0]);
    EXPECT_FALSE(map.field.GetFlowField(way));
    EXPECT_TRUE(map.field.GetRouteInfo(0).FinishPoints.empty());
}

TEST(Field, AWayToATileFollowsTheGround) {
    TestField map("000 A09");
    const int way = map.field.WayToTile(*map.field.GetTile(0, 2)).RouteIndex;
    EXPECT_EQ(map.field.GetFlowField(way)->GetIntegrationValue(0, 0), 2);
    map.field.GetTile(0, 1)->ChangeTileType(TileType::Wall, true);
    map.RunFrames(1);
    EXPECT_EQ(map.field.GetFlowField(way)->GetIntegrationValue(0, 0), 4);
}

TEST(Field, AUsedTileForgetsWhatItWas) {
    TestField map("A19");
    const Vec2 place = Field::GetTilePosition(0, 1);
    EXPECT_EQ(Physics::OverlapPoint(place).size(), 1u);
    map.field.RemoveTile(map.field.GetTile(0, 1));
    ASSERT_TRUE(map.field.SetTile(0, 1, TileType::Floor, false, true));
    map.RunFrames(1);
    EXPECT_TRUE(Physics::OverlapPoint(place).empty());
}

TEST(Field, ATileOfARunOfWallsStandsInTheRowOfItsLowest) {
    const TestField map("01 01 00");
    EXPECT_EQ(map.field.GetTile(2, 1)->SortingOrder, 10000 - 200);
    EXPECT_EQ(map.field.GetTile(2, 0)->SortingOrder, 10000 - 400);
}

TEST(Field, IsWrittenBackAsItsMap) {
    MapDataStruct map;
    map.Routes = {{{"A", "9"}}};
    map.Field = {{"1A4M", "2@#9", "0000"}};
    map.Weights.emplace();
    (*map.Weights)[2] = {"0000", "0000", "!%00"};
    const TestField built(map);
    const MapDataStruct written = FormatMapData::GetMapData(built.field);
    EXPECT_EQ(*written.Field, (std::vector<std::string>{"104M", "2@#3", "0000"}));
    EXPECT_EQ(written.Weights->Size(), 1u);
    EXPECT_EQ((*written.Weights->Find(2))[2], "!%00");
    EXPECT_EQ(written.Routes, map.Routes);
    CheckMap(written);
}

TEST(MapFile, ASmallWeightLayerLiesInTheLowerLeftCorner) {
    const auto read = [](const std::string& layer) {
        return ReadMap(R"({"field": ["111", "A09", "111"], "route": [], "weights": {"0": )" + layer + "}}");
    };
    const MapDataStruct map = read(R"(["!@", "#$%"])");
    EXPECT_NO_THROW(CheckMap(map));
    EXPECT_EQ(*map.Weights->Find(0), (std::vector<std::string>{"000", "!@0", "#$0"}));
    EXPECT_ANY_THROW(CheckMap(read(R"(["!@", "#"])")));
}
