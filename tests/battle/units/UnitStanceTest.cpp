#include <gtest/gtest.h>

#include "battle/map/field/Field.h"
#include "battle/units/HudText.h"
#include "core/pools/EffectDefine.h"
#include "engine/puppet/Puppet.h"
#include "tests/battle/units/UnitBattle.h"

namespace {

Vec2 DrawnPlace(const Unit& unit) {
    return unit.RootPosition() + unit.skeletonAnimation->stance.aside;
}

}  // namespace

TEST(UnitStance, EnemiesGrowOutOfTheDarkOfTheirGateWhicheverWayItOpens) {
    const std::vector<std::vector<std::string>> maps = {
        {"111", "1A1", "101", "101", "101", "191", "111"},
        {"111", "191", "101", "101", "101", "1A1", "111"},
        {"1111111", "1A00091", "1111111"},
        {"1111111", "19000A1", "1111111"},
    };
    for (const std::vector<std::string>& map : maps) {
        SCOPED_TRACE(map[1]);
        UnitBattle battle(map);
        const Vec2 gate = battle.controller.field->GetRouteInfo(0).StartingPoints.front()->LocalPosition();
        Unit& unit = battle.Send(UnitType::Peasant, gate);
        const Puppet::Stance& stance = unit.skeletonAnimation->stance;
        EXPECT_LT(stance.size, 0.75f) << "it is drawn at once";
        battle.Run(0.2f);
        EXPECT_LT(stance.size, 0.75f);
        EXPECT_LT(stance.light.r, 0.5f);
        ASSERT_TRUE(battle.RunUntil(5.0f, [&] { return Distance(unit.RootPosition(), gate) > 1.1f; }));
        EXPECT_EQ(stance.size, 1.0f);
        EXPECT_EQ(stance.light, Color{});
    }
}

TEST(UnitStance, ThoseWhoFollowEachOtherAreDrawnOnDifferentSidesOfTheLane) {
    UnitBattle battle({"111", "1A1", "101", "101", "101", "101", "101", "191", "111"});
    const Vec2 middle = Field::GetTilePosition(6, 1);
    const Unit& first = battle.Send(UnitType::Peasant, middle - Vec2{0.0f, 0.8f});
    const Unit& second = battle.Send(UnitType::Peasant, middle);
    battle.Run(1.0f);
    EXPECT_NEAR(first.RootPosition().x, second.RootPosition().x, 0.05f);
    EXPECT_GT(std::abs(DrawnPlace(first).x - DrawnPlace(second).x), 0.35f);
    for (const Unit* unit : {&first, &second})
        EXPECT_NEAR(DrawnPlace(*unit).x, middle.x, 0.31f) << "its shoulder would be in the wall";
}

TEST(HudText, RewardsThatFallAtOneSpotStandOneAboveTheOther) {
    UnitBattle battle;
    const auto reward = [&](Vec2 place) -> const HudText& {
        HudText& text = *HudText::Take(EffectDefine::EF_HUD_BLOODSTONE, place);
        text.Move("+9");
        battle.Run(0.1f);
        return text;
    };
    const HudText& elsewhere = reward({6.0f, 1.8f});
    const std::array<const HudText*, 3> pile = {&reward({3.0f, 1.8f}), &reward({3.2f, 1.7f}),
                                                &reward({2.9f, 1.8f})};
    for (int frame = 0; frame < 20; ++frame) {
        for (std::size_t i = 1; i < pile.size(); ++i)
            EXPECT_GT(pile[i - 1]->GetObject().Position().y - pile[i]->GetObject().Position().y, 0.2f);
        battle.Run(1.0f / 60.0f);
    }
    EXPECT_LT(elsewhere.GetObject().Position().y, 2.75f);
}
