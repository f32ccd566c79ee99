#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "battle/map/tiles/Tile.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "battle/units/skills/HamsterSkillAbility.h"
#include "data/GameTypes.h"
#include "data/SkillNames.h"
#include "engine/base/Ref.h"
#include "tests/battle/traps/TrapBattle.h"

TEST(Skills, EachEndsFreesItsTileAndHurtsAsItSays) {
    using enum SkillType;
    const std::vector<SkillType> hurting{DelayedBomb,    DecoyBomb,       BeastTrap,           ArrowBomb,
                                         ArrowRain,      CircleLightning, CurseBaby,           DeadlySickle,
                                         AutoFort,       Abduct,          IntelligenceHamster, BleedWheel,
                                         HamsterBombard, ChristmasSong,   ChristmasSleigh,     Creator};
    for (int place = 0; place < 32; ++place) {
        if (place % 4 == 2) continue;  // passive
        const auto skill = static_cast<SkillType>(1101 + place / 4 * 20 + place % 4);
        SCOPED_TRACE(SkillNameOf(skill));
        TrapBattle battle;
        const Ref<Unit> unit = &battle.Stand(2, 4, 100000.0f);
        TileBase& tile = *battle.controller.field->GetTile(2, 4);
        const Ref<BaseBomb> cast = &BaseBomb::Cast(skill, tile, {1.0f, 0.0f}, 3);
        battle.Run(14.0f);
        EXPECT_FALSE(cast);
        EXPECT_FALSE(tile.IsLoadRoleSkill);
        EXPECT_EQ(HamsterSkillAbility::s_BonusCount, 0);
        if (std::ranges::count(hurting, skill) > 0) {
            EXPECT_TRUE(!unit || LostBy(*unit) > 0.0f);
        }
    }
}
