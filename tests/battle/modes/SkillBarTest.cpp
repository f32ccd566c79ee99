#include <gtest/gtest.h>

#include <array>
#include <stdexcept>
#include <string>

#include "battle/BattleContext.h"
#include "battle/BattlePages.h"
#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile.h"
#include "battle/modes/BattleScreens.h"
#include "battle/modes/skills/SkillBar.h"
#include "battle/modes/skills/SkillReleaseItem.h"
#include "battle/units/skills/BaseBomb.h"
#include "battle/units/skills/HamsterSkillAbility.h"
#include "core/EventCenter.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/formulas/Talent.h"
#include "data/save/PlayerData.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/system/Input.h"
#include "engine/ui/RectTransform.h"
#include "meta/heroes/roster/Heroes.h"
#include "tests/TestGame.h"
#include "tests/TestServices.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

/// The first level after its start, with a hero who has unlocked all skills.
class SkillButtons : public testing::Test {
protected:
    SkillButtons() {
        game.BeginPlaying();
        GetBattlePages() = BattleScreens::Pages();
    }
    ~SkillButtons() override {
        GetBattlePages() = {};
        Input::Reset();
    }

    void Begin(RoleType hero, int skillLevel = 1) {
        auto& save = PlayerData::Instance().data;
        save.curUsedRole = save.roleDatas[hero].id = hero;
        for (const int id : Heroes::RowOf(hero).SkillList)
            save.roleDatas[hero].skillLv[static_cast<SkillType>(id)] = skillLevel;
        OpenScene("GameScene");
        game.RunSeconds(2.3f);
        GUIManager::Instance().CloseUI(UIName::TrapEditView);
        EventCenter::Broadcast(UIEvent::GAME_START);
        game.RunSeconds(0.5f);
    }
    static Object& Node(std::string_view name) { return *CurrentScene().FindObject(name); }
    static Object& ButtonAt(int order) { return Node("skill" + std::to_string(order)); }
    static bool IsReady(int order) { return ButtonAt(order).Get<SkillReleaseItem>().IsReady(); }
    static int Casts() { return BattleContext::Current().analytic.UsageRoleSkillCount; }
    /// Gives the nth floor tile from the middle of the map on.
    static Tile& Floor(int nth) {
        Field& field = MapController::Instance().GetField();
        for (Tile* tile : field.Tiles()) {
            if (tile->Row() >= field.Height() / 2 && tile->IsFloorTrapInstallable() && nth-- == 0)
                return *tile;
        }
        throw std::runtime_error("the map has too little floor");
    }
    void Touch(InputKind kind, const Object& place, int finger = 0) {
        InputEvent event;
        event.kind = kind;
        event.pointer = finger;
        event.position =
            FindMainCamera()->ToScreen(place.Rect() ? place.Rect()->WorldCenter() : place.Position());
        Input::Push(event);
        game.RunFrames(2);
    }
    void Tap(const Object& place, int finger = 0) {
        Touch(InputKind::PointerDown, place, finger);
        Touch(InputKind::PointerUp, place, finger);
    }
    void Carry(int order, const Object& place) {
        Touch(InputKind::PointerDown, ButtonAt(order));
        Touch(InputKind::PointerMove, place);
    }
    void Drag(int order, const Object& place) {
        Carry(order, place);
        Touch(InputKind::PointerUp, place);
    }

    TestGame game;
    TestServices services;
    GameManager& manager = GameManager::Instance();
};

}  // namespace

TEST_F(SkillButtons, CastEverySkillByADragAndNoneOutlivesItsBattle) {
    for (int index = 0; index < Heroes::Count; ++index) {
        const auto hero = static_cast<RoleType>(index);
        SCOPED_TRACE(Heroes::RowOf(hero).path);
        Begin(hero);
        EXPECT_EQ(HamsterSkillAbility::s_BonusCount, 0);
        EXPECT_FALSE(CurrentScene().FindComponent<BaseBomb>());
        const std::array tiles{&Floor(2), &Floor(3), &Floor(4)};
        if (hero == RoleType::RepairMan) {
            MapController::Instance().GetField().InstallTrap(tiles[0], TrapType::Spike, Direction::Up, 8);
            MapController::Instance().GetField().InstallTrap(tiles[1], TrapType::Barricade, Direction::Up, 8);
        }
        for (int order = 0; Tile * tile : tiles) {
            Drag(order, tile->GetObject());
            if (UIManager::Instance().IsOpen(UIName::DirectionSelectPopup)) {
                game.RunSeconds(0.5f);
                Tap(Node("upBtn"));
            }
            EXPECT_FALSE(IsReady(order)) << order;
            EXPECT_EQ(Casts(), ++order);
        }
        EXPECT_FLOAT_EQ(manager.TimeScale(), 1.0f);
    }
}

TEST_F(SkillButtons, SlowTheBattleAndHoldTheMapStillWhileTheyAreDragged) {
    Begin(RoleType::WastelandMercenary);
    Tap(Node("speedBtn"));
    Carry(1, Floor(2).GetObject());
    EXPECT_FLOAT_EQ(manager.TimeScale(), 0.1f);
    Tap(Floor(4).GetObject(), 1);
    EXPECT_FALSE(MapController::Instance().cameraMove->followTarget) << "a second finger chooses no tile";
    Touch(InputKind::PointerUp, Floor(2).GetObject());
    EXPECT_FLOAT_EQ(manager.TimeScale(), 2.0f);
    EXPECT_EQ(Casts(), 1);
}

TEST_F(SkillButtons, SpendNothingOnATapABadDropOrACancelledDirection) {
    Begin(RoleType::MenInBlack);
    Tap(ButtonAt(0));
    Drag(0, ButtonAt(2));
    TileBase& wall = *MapController::Instance().GetField().GetTile(Floor(0).Row(), Floor(0).Col() - 1);
    Drag(0, wall.GetObject());
    EXPECT_EQ(wall.skillImage, SkillImage::InvalidTip);
    game.RunSeconds(1.0f);
    EXPECT_EQ(wall.skillImage, SkillImage::None);
    Drag(0, Floor(2).GetObject());
    game.RunSeconds(0.5f);
    EXPECT_FLOAT_EQ(manager.TimeScale(), 0.1f);
    Tap(Node("DarkenBtn"));
    EXPECT_FLOAT_EQ(manager.TimeScale(), 1.0f);
    EXPECT_EQ(Casts(), 0);
    EXPECT_TRUE(IsReady(0));
}

TEST_F(SkillButtons, TalentsGiveFreeCastsAndSellARecoveryButNotForTheMiddleButton) {
    Begin(RoleType::WildernessHunter);
    CurrentScene().FindComponent<SkillBar>()->talentFree = 1;
    Talent::values.m_T12_CostBloodStoneReloadSkill = 100;
    manager.bloodStone = 250;
    Drag(1, Floor(2).GetObject());
    Drag(0, Floor(3).GetObject());
    EXPECT_TRUE(IsReady(0));
    Drag(0, Floor(4).GetObject());
    EXPECT_FALSE(IsReady(0));
    for (const int order : {1, 0, 0})
        Tap(ButtonAt(order));
    EXPECT_TRUE(IsReady(0));
    EXPECT_FALSE(IsReady(1));
    EXPECT_EQ(manager.bloodStone, 150);
    Talent::values = {};
}

TEST_F(SkillButtons, TheHarvestGivesAHeartForSoManyDead) {
    Begin(RoleType::EvilLolita, 59);  // two kills give a heart
    manager.SetHeart(5);
    MapController& battle = MapController::Instance();
    for (const int hearts : {5, 6, 6, 7}) {
        for (int frame = 0; frame < 600 && battle.units.empty(); ++frame)
            game.RunFrames(1);
        ASSERT_FALSE(battle.units.empty());
        battle.units.front()->Die(UnitDeathReason::Damage);
        game.RunFrames(2);
        EXPECT_EQ(manager.Heart(), hearts);
    }
}
