/*
 * Runs the tutorial inside a real battle scene, with guide rows that each test writes in place of
 * the sheet's. Teach swaps the rows in and begins the lesson; time, taps or MatchGuide then move
 * GameManager's guideStep, which counts rows from one. The tests check that a broken row hands the
 * game back, that delays and taps advance the right row, and that sheet values are read in their
 * proper units. The last test leaves the lesson aside and covers the change from one guide map to
 * the next.
 */
#include <gtest/gtest.h>

#include "battle/BattlePages.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/modes/BattleScreens.h"
#include "battle/units/Unit.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/ui/PointerEvents.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

/// The tutorial's battle after the camera has shown the map, with steps that the test writes.
class Lesson : public testing::Test {
protected:
    Lesson() {
        game.BeginPlaying();
        GetBattlePages() = BattleScreens::Pages();
        // The mode and the pages have to be in place before the scene opens, as the scene starts
        // its battle from them.
        manager.gameMode = GameMode::Guide;
        OpenScene("GameScene");
        game.RunSeconds(2.3f);
    }
    ~Lesson() override {
        // The page table and the input are reached through static calls and don't belong to the
        // fixture, so they are reset by hand for the next test.
        GetBattlePages() = {};
        Input::Reset();
    }

    template <class Sheet>
    static std::vector<Sheet>& RowsOf() {
        // Lifts the const from the game's own table, so rows written here are the ones the game
        // reads. Adding rows can move the whole vector, so take pointers to rows only afterwards.
        return const_cast<std::vector<Sheet>&>(DataManager::Instance().GetRowDataList<Sheet>());
    }
    static Guide Row(std::string func, std::vector<int> numbers = {0}, std::vector<std::string> texts = {}) {
        Guide row;
        row.func = std::move(func);
        row.intArgs = std::move(numbers);
        row.stringArgs = std::move(texts);
        return row;
    }
    // Takes the row by value and returns the changed copy, so calls can be nested to set several
    // columns and the original stays as it was.
    static Guide With(int Guide::*column, int value, Guide row) {
        row.*column = value;
        return row;
    }
    void Teach(std::vector<Guide> rows) {
        RowsOf<Guide>() = std::move(rows);
        GuideView::Begin(GuideType::Mission1);
        game.RunFrames(5);
    }
    void TapAt(Vec2 screen, int frames = 1) {
        // Frames run after the press and again after the release, so the game sees two separate
        // events. A larger count makes a slow finger.
        for (const InputKind kind : {InputKind::PointerDown, InputKind::PointerUp}) {
            Input::Push({.kind = kind, .position = screen});
            game.RunFrames(frames);
        }
    }
    static Object& Node(std::string_view name) {
        // Dereferences both lookups, so the guide page must be open and must contain the name.
        return *GUIManager::Instance().GetUI(UIName::GuideView)->FindBelow(name);
    }
    void ExpectGameIsFree(const std::string& after) {
        EXPECT_FALSE(manager.isGuide) << after;
        EXPECT_FALSE(manager.IsPause()) << after;
        // An element in the middle of the screen would mean that the guide's cover is still there
        // and catches taps meant for the map.
        EXPECT_EQ(FindElementAt(ScreenSize() * 0.5f), nullptr) << after;
    }
    static Field& TheField() { return MapController::Instance().GetField(); }

    TestGame game;
    GameManager& manager = GameManager::Instance();
};

}  // namespace

TEST_F(Lesson, EndsAndGivesTheGameBackWhateverGoesWrong) {
    ExpectedErrors::Expect("新手引导报错");
    manager.ChooseSpeed(GameManager::SpeedType::two);
    const std::vector<Guide> faults = {
        Row("DoGuideAllOver"),                                  // names no step
        Row("TargetTile", {3}),                                 // a number is missing
        Row("TargetTile", {99, 99}),                            // off the map
        Row("TargetUI", {0}, {"ShopView", "btn"}),              // this page isn't open
        Row("DoUIFunction", {0}, {"MapController", "Reborn"}),  // this function isn't allowed
        Row("SetBuildingPopupMatchGuide", {0}, {"perhaps"}),
        Row("ShowSkillGuide"),                           // the hero has no skill
        Row("TargetUI", {0}, {"GameView", "FightBtn"}),  // this button is hidden before the start
    };
    for (const Guide& fault : faults) {
        // The pause comes first so that the fault strikes while there is something to undo. All
        // faults run in one battle, so whatever a failed lesson left behind would show in the next
        // round.
        Teach({With(&Guide::delay, 1, Row("PauseGame")), fault, Row("ShowBlock")});
        game.RunSeconds(2.5f);
        ExpectGameIsFree(fault.func);
        // The speed chosen before the lesson has to come back, not the normal one.
        EXPECT_EQ(manager.TimeScale(), 2.0f);
    }
    Teach({Row("PauseGame")});
    manager.GuideOver();
    game.RunFrames(1);
    ExpectGameIsFree("its flags were cleared");
}

TEST_F(Lesson, ADelayRunsInAPauseAndEndsWithItsRow) {
    // Delays are in thousandths of a second: the first row still holds at 1.3 seconds and has
    // ended at 1.6, although the game is paused throughout.
    const Guide pause = With(&Guide::delay, 1500, Row("PauseGame"));
    Teach({pause, pause, Row("ShowBlock"), Row("GuideAllOver")});
    game.RunSeconds(1.3f);
    EXPECT_EQ(manager.guideStep, 1);
    game.RunSeconds(0.3f);
    EXPECT_EQ(manager.guideStep, 2);
    // Leaves the second pause early. If its delay lived on, it would run out within the next two
    // seconds and push the step from 3 to 4.
    manager.MatchGuide();
    game.RunSeconds(2.0f);
    EXPECT_EQ(manager.guideStep, 3) << "no row is jumped";
}

TEST_F(Lesson, TapsBesideTheHoleCountOnlyWhereTheRowCanBeSkipped) {
    const Guide tile = Row("TargetTile", {8, 4});
    Teach(
        {Row("ShowBlock"), With(&Guide::canSkip, 1, Row("ShowBlock")), With(&Guide::canSkip, 1, tile), tile});
    game.RunSeconds(0.5f);  // the lesson has opened by itself
    const Vec2 hole = FindMainCamera()->ToScreen(TheField().GetTile(8, 4)->LocalPosition());
    // The first row can't be skipped, so the tap changes nothing. After MatchGuide the same tap
    // skips the second row and leads to step 3.
    TapAt(hole);
    EXPECT_EQ(manager.guideStep, 1);
    manager.MatchGuide();
    TapAt(hole);
    EXPECT_EQ(manager.guideStep, 3);
    // The first of these taps skips row 3. The other three meet row 4, which has the same hole but
    // can't be skipped, so the step stays at 4.
    for (const Vec2 side : {Vec2{100, 0}, Vec2{-100, 0}, Vec2{0, 100}, Vec2{0, -100}})
        TapAt(hole + side);
    game.RunFrames(3);
    EXPECT_EQ(manager.guideStep, 4);
    EXPECT_FALSE(UIManager::Instance().IsOpen(UIName::BuildingPopup));
    const Vec2 overNeighbour = {0.045f * ScreenSize().x, 0.0f};
    TapAt(hole + overNeighbour, 30);
    // Must stop the test on failure, since the next line dereferences the popup.
    ASSERT_TRUE(UIManager::Instance().IsOpen(UIName::BuildingPopup));
    const Object& ring = *GUIManager::Instance().GetUI(UIName::BuildingPopup);
    EXPECT_EQ(ring.FindBelow("selectCell")->Position(), TheField().GetTile(8, 4)->LocalPosition())
        << "a slow finger beside the tile means it all the same";
}

TEST_F(Lesson, RowsAreReadAsTheSheetMeansThem) {
    manager.SetGameState(GameStateStruct::Gaming);
    Teach({With(&Guide::delay, 9000, Row("TargetStartBtn")), Row("ShowTextPopup"),
           With(&Guide::useHand, 1, With(&Guide::hideMask, 1, Row("TargetTile", {8, 4}))),
           Row("MoveCamera", {-150, 299})});
    // The row for the start button is passed over at once, without waiting out its delay of 9000.
    EXPECT_EQ(manager.guideStep, 2) << "the battle has begun already";
    EXPECT_EQ(Node("textPopup").LocalPosition(), Vec2(0.0f, -500.0f));
    manager.MatchGuide();
    // The hand stays away although useHand is set, because hideMask is set as well.
    EXPECT_FALSE(Node("handAnim").IsActive());
    manager.MatchGuide();
    // The arguments are hundredths of a unit, cut to whole units toward zero: -150 gives -1 and
    // 299 gives 2.
    EXPECT_EQ(FindMainCamera()->GetObject().Position(), Vec2(-1.0f, 2.0f));
}

TEST_F(Lesson, TheMapChangesOnlyWhenThereIsANextOne) {
    MapController& battle = MapController::Instance();
    RowsOf<GuideLevels>().push_back(RowsOf<GuideLevels>().front());
    RowsOf<GuideLevels>().push_back(RowsOf<GuideLevels>().front());
    RowsOf<GuideLevels>().back().MapFile = "nowhere";
    // Set after the rows were added, because push_back may move them and leave an earlier pointer
    // dangling.
    battle.missionData = &RowsOf<GuideLevels>().front();
    // Puts down two traps and one enemy, the 3 objects that the last loop counts.
    const auto populate = [&] {
        for (const int col : {3, 5})
            TheField().InstallTrap(TheField().GetTile(10, col), TrapType::Dart, Direction::Up, 8);
        battle.SpawnMonsterByPosition(*DataManager::Instance().GetUnitSheetByType(UnitType::Peasant),
                                      TheField().GetTile(13, 4)->LocalPosition(), 0, nullptr, true);
    };
    populate();
    battle.AutoEditMap();
    EXPECT_TRUE(TheField().GetTile(10, 5)->IsLava());
    EXPECT_EQ(TheField().TrapTiles().size(), 1u) << "the other one stood on that wall";
    EXPECT_EQ(battle.units.size(), 1u);

    const std::int64_t stones = manager.bloodStone;
    // A change that succeeds restores the wall, clears traps and units, and adds the new map's
    // coins to the stones already held.
    battle.ChangeMap();
    game.RunFrames(2);
    EXPECT_TRUE(TheField().GetTile(10, 5)->IsWall());
    EXPECT_TRUE(TheField().TrapTiles().empty() && battle.units.empty());
    EXPECT_EQ(manager.bloodStone, stones + battle.missionData->InitialCoins);

    populate();
    ExpectedErrors::Expect("nowhere");
    // Both ways of having no next map must leave the field as it was, with 2 traps and 1 unit, and
    // the battle waiting.
    for (const char* next : {"a broken one", "none"}) {
        battle.ChangeMap();
        EXPECT_EQ(TheField().TrapTiles().size() + battle.units.size(), 3u) << next;
        EXPECT_EQ(manager.GameState(), GameStateStruct::Waiting) << next;
    }
}
