#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "data/save/PlayerData.h"
#include "engine/scene/Template.h"
#include "meta/heroes/carousel/RoleSelectListener.h"
#include "meta/heroes/roster/Heroes.h"
#include "tests/TestGame.h"
#include "tests/TestServices.h"

namespace {

class HeroRoster : public testing::Test {
protected:
    HeroRoster() { game.BeginPlaying(); }

    TestGame game;
    TestServices services;
    PlayerData& player = PlayerData::Instance();
};

}  // namespace

TEST_F(HeroRoster, ALevelUpOpensTheDueSkillsInOrderAndIsNeverPaidOnCredit) {
    constexpr RoleType hero = RoleType::RepairMan;
    player.data.roleDatas[hero].id = hero;
    player.data.gold = Heroes::LevelPrice(hero);
    for (int tap = 0; tap < 10; ++tap)
        EXPECT_EQ(Heroes::Raise(hero), tap == 0);
    EXPECT_EQ(player.data.gold, 0);
    EXPECT_EQ(services.events.Texts("Game_Skill"),
              (std::vector<std::string>{"Skill1161_Lv1", "Skill1162_Lv1"}));
    EXPECT_EQ(services.events.Texts("Game_Role"), std::vector<std::string>{"Role1004_Lv2"});
}

TEST_F(HeroRoster, TheCarouselGoesOnByASwipeOfMoreThanFiftyAndNotBeyondItsEnd) {
    auto& carousel = *Instantiate("RolePanel").FindInChildren<RoleSelectListener>();
    game.RunFrames(2);
    for (const auto& [way, shown] :
         {std::pair{51.0f, 0}, {-50.0f, 0}, {-51.0f, 1}, {-300.0f, 2}, {51.0f, 1}}) {
        PointerEvent swipe;
        swipe.position.x = way;
        carousel.OnPointerDown(swipe);
        carousel.OnDrag(swipe);
        carousel.OnPointerUp(swipe);
        EXPECT_EQ(carousel.CurShowRoleIndex(), shown) << way;
    }
}
