#include <gtest/gtest.h>

#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "tests/battle/units/UnitBattle.h"

TEST(Unit, WalksToThePortalAndGoesIn) {
    UnitBattle battle;
    Unit& unit = battle.Send(UnitType::Peasant, 1, 1);
    const Ref<Unit> life = unit;
    battle.Run(4.0f);
    EXPECT_GT(unit.RootPosition().x, 3.0f);
    battle.Run(8.0f);
    EXPECT_FALSE(life);
}
