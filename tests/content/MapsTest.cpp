#include <gtest/gtest.h>

#include "battle/BattleContext.h"
#include "battle/map/Field.h"
#include "engine/assets/Assets.h"
#include "tests/TestGame.h"

/// Of every map of the game: it can be built, and enemies find their way from each start.
TEST(Content, EveryMapLeadsFromItsStartsToItsPortal) {
    TestGame game;
    game.BeginPlaying();
    for (const std::string& address : ListAssets("MapData")) {
        const BattleContext battle;
        Field& field = game.Create(address).Add<Field>();
        ASSERT_NO_THROW(field.Init(ReadMap(LoadText(address)))) << address;
        for (const auto& [index, route] : field.RouteInfos()) {
            if (index >= RouteInfo::DestroyableWalls) break;
            EXPECT_FALSE(route.StartingPoints.empty()) << address << ", route " << index;
            for (const Tile* start : route.StartingPoints) {
                EXPECT_NE(field.GetFlowField(index)->GetFlowVector(false, start->Row(), start->Col()),
                          FlowField::NoDirection)
                    << address << ", route " << index;
            }
        }
    }
}
