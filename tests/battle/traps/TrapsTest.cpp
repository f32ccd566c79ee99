#include <gmock/gmock.h>

#include "battle/traps/types/Trap_Barricade.h"
#include "battle/traps/types/Trap_Dart.h"
#include "battle/traps/types/Trap_Lightning.h"
#include "battle/traps/types/Trap_Push.h"
#include "battle/units/UnitStateSystem.h"
#include "core/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Talent.h"
#include "engine/puppet/Puppet.h"
#include "tests/battle/traps/TrapBattle.h"

// ---- Every trap

TEST(Trap, StrikesWhoeverComesIntoItsRange) {
    struct Case {
        TrapType type;
        int row;
        Vec2 inRange;
        Vec2 outOfRange;
    };
    // Those on walls look up from the lower edge of the field.
    for (const Case& each : {Case{TrapType::Dart, 0, {5.4f, 3.0f}, {9.0f, 3.0f}},
                             Case{TrapType::Inferno, 0, {5.4f, 3.0f}, {7.0f, 3.0f}},
                             Case{TrapType::Lightning, 0, {5.4f, 3.0f}, {9.0f, 3.0f}},
                             Case{TrapType::Spike, 2, {5.4f, 3.0f}, {6.8f, 3.0f}}}) {
        TrapBattle battle;
        battle.Build<Trap>(each.type, each.row, 4);
        Unit& near = battle.Stand(UnitType::Peasant, each.inRange, 1000.0f);
        Unit& far = battle.Stand(UnitType::Peasant, each.outOfRange, 1000.0f);
        battle.Run(3.0f);
        EXPECT_LT(near.curHp, 1000.0f) << NameOf(each.type);
        EXPECT_EQ(far.curHp, 1000.0f) << NameOf(each.type);
    }
}
