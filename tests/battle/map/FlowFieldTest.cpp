#include <gtest/gtest.h>

#include "tests/battle/map/TestField.h"

namespace {

/// Gives the directions on the ground, top row first, with `.` for none.
std::vector<std::string> WaysOf(const Field& field, int route, bool isFlying = false) {
    std::vector<std::string> rows;
    for (int row = field.Height() - 1; row >= 0; --row) {
        std::string& text = rows.emplace_back();
        for (int col = 0; col < field.Width(); ++col)
            text += "01234567."[field.GetFlowField(route)->GetFlowVector(isFlying, row, col)];
    }
    return rows;
}

using Rows = std::vector<std::string>;

}  // namespace

TEST(FlowField, LeadsAroundWallsAndOverWaterByAir) {
    const TestField map("A0000 11110 90002");
    EXPECT_EQ(WaysOf(map.field, 0), (Rows{".....", ".....", ".444."}));
    EXPECT_EQ(WaysOf(map.field, 0, true), (Rows{"00006", "....6", ".4444"}));
}

TEST(FlowField, InTheOpenTheRoomierWayWins) {
    // To the right of the start both ways are equally long, but the lower one follows the wall.
    const TestField map("00000 0A000 00000 11000 00009");
    EXPECT_EQ(map.field.GetFlowField(0)->GetFlowVector(false, 3, 1), 0);
}

TEST(FlowField, WeightsTurnUnitsAwayAndLeadBosses) {
    MapDataStruct map;
    map.Field = {{"000000", "A00009", "000000"}};
    map.Routes = {{{"A", "9"}, {"A", "0", "9"}}};
    map.Weights.emplace();
    (*map.Weights)[0] = {"!!!!!!", "000000", "!!!!!!"};
    const TestField marked(map);
    EXPECT_EQ(marked.field.GetFlowField(1)->GetFlowVector(false, 1, 0), 0);
    EXPECT_NE(marked.field.GetFlowField(RouteInfo::Boss)->GetFlowVector(false, 1, 0), 0);
}

TEST(FlowField, TargetsLieAsFarAsAStraightLineGoes) {
    TestField map("A0000 00000 00010 00010 00009");
    const auto target = [&](int row, int col) {
        const Vec2 middle = Field::GetTilePosition(row, col);
        return map.field.GetFlowField(0)->GetTargetPoint(false, middle.x, middle.y, 0.0f);
    };
    EXPECT_EQ(target(0, 0), Field::GetTilePosition(0, 4));
    EXPECT_EQ(target(4, 3), Field::GetTilePosition(3, 4));  // the wall hides the tiles behind it
    EXPECT_EQ(target(2, 3), std::nullopt);
    EXPECT_EQ(map.field.GetFlowField(0)->GetTargetPoint(false, -1.0f, 0.0f, 0.0f), std::nullopt);
    // Before that game time nothing new is computed, and this cell has no earlier answer.
    const Vec2 middle = Field::GetTilePosition(1, 1);
    EXPECT_EQ(map.field.GetFlowField(0)->GetTargetPoint(false, middle.x, middle.y, 9.0f), std::nullopt);
}

TEST(FlowField, AroundThePortalAllGoToItsMiddle) {
    const TestField map("0A000 03330 03930 03330 00000");
    EXPECT_EQ(WaysOf(map.field, 0), (Rows{"00644", "07654", "00.44", "01234", "00244"}));
}

TEST(DynamicObstacles, JoinTheFirstGroupNearby) {
    DynamicObstacleManager obstacles;
    obstacles.AddObstacle({1.0f, 1.0f});
    const int second = obstacles.AddObstacle({1.25f, 1.0f});
    EXPECT_EQ(obstacles.Groups().size(), 2u);
    obstacles.AddObstacle({1.125f, 1.0f});
    EXPECT_EQ(obstacles.Groups().front().members.size(), 2u);
    EXPECT_EQ(obstacles.CheckCollide({1.5f, 1.0f}), &obstacles.Groups()[1]);
    EXPECT_EQ(obstacles.CheckCollide({0.65f, 1.0f}), nullptr);  // on the edge
    obstacles.RemoveObstacle(second);
    obstacles.RemoveObstacle(second);
    EXPECT_EQ(obstacles.Groups().size(), 1u);
}

TEST(DynamicObstacles, KnowWhereThereIsRoomToPass) {
    const TestField map("111 000 000");
    DynamicObstacleManager obstacles;
    obstacles.AddObstacle({1.8f, 2.35f});
    const DynamicObstacleGroup& group = obstacles.Groups().front();
    EXPECT_FALSE(group.CheckUpSpaceAvailable(map.field, 1.8f, 0));
    EXPECT_TRUE(group.CheckDownSpaceAvailable(map.field, 1.8f, 0));
    EXPECT_FALSE(group.CheckDownSpaceAvailable(map.field, -1.0f, 0));
}
