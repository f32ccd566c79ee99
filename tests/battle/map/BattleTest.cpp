#include <gtest/gtest.h>

#include "battle/BattlePages.h"
#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/Lanes.h"
#include "battle/map/moving/MineCart.h"
#include "battle/map/waves/GameWaveList.h"
#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/base/Registration.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"

namespace {

/// The battle scene on one of the game's maps.
class BattleScene : public testing::Test {
protected:
    BattleScene() {
        GetBattlePages() = {};  // tests set the pages that they need
        game.BeginPlaying();
    }
    ~BattleScene() override {
        GetBattlePages() = {};
        Input::Reset();
    }

    void Open(const std::string& map) {
        const_cast<Levels&>(DataManager::Instance().GetRowDataList<Levels>().front()).MapFile = map;
        ASSERT_TRUE(OpenScene("GameScene"));
        game.RunFrames(2);
    }
    /// Makes a new enemy at the first gate.
    Unit& Enemy(UnitType type) {
        MapController& battle = MapController::Instance();
        const Vec2 place = battle.GetField().GetRouteInfo(0).StartingPoints.front()->LocalPosition();
        const UnitSheet* row = DataManager::Instance().GetUnitSheetByType(type);
        return *battle.SpawnMonsterByPosition(*row, place, 0, nullptr, true);
    }
    void Touch(InputKind kind, Vec2 place, int pointer = 0) {
        Input::Push({.kind = kind, .pointer = pointer, .position = FindMainCamera()->ToScreen(place)});
        game.RunFrames(1);
    }

    TestGame game;
};

}  // namespace

TEST_F(BattleScene, CartsSetOutByTheTimetableOfTheirRail) {
    Open("103_10");  // its carts come every 18 seconds
    const Object& map = MapController::Instance().GetObject();
    game.RunSeconds(17.0f);
    EXPECT_EQ(map.FindInChildren<MineCart>(), nullptr);
    game.RunSeconds(1.5f);
    EXPECT_NE(map.FindInChildren<MineCart>(), nullptr);
}

TEST_F(BattleScene, AnotherMapKeepsThePortalAndTheEnemiesOnTheirWay) {
    Open("meadow");
    game.RunSeconds(2.5f);
    MapController& battle = MapController::Instance();
    Field& field = battle.GetField();
    const Ref<Unit> enemy = &Enemy(UnitType::Peasant);
    const Vec2 start = enemy->RootPosition();
    const Ref<Trap> trap =
        field.InstallTrap(field.GetTile(start.x, start.y - 3.0f), TrapType::Tar, Direction::Up, 8);
    ASSERT_TRUE(trap);
    battle.GetExFlowFieldWithTile(start);
    GameManager::Instance().SetGameState(GameStateStruct::Gaming);
    game.RunFrames(5);
    field.Init(battle.mapData);
    EXPECT_FALSE(trap);
    EXPECT_TRUE(battle.GetExFlowFieldWithTile(start));
    game.RunSeconds(2.0f);
    EXPECT_TRUE(battle.portalPlayer);
    EXPECT_GT(Distance(enemy->RootPosition(), start), 0.5f);
}

TEST_F(BattleScene, AChainOfKillsPaysWhenNobodyLooks) {
    Open("meadow");
    for (int i = 0; i < 12; ++i)
        Enemy(UnitType::Peasant).Die(UnitDeathReason::Damage);
    const std::int64_t before = GameManager::Instance().bloodStone;
    game.RunSeconds(3.2f);
    EXPECT_EQ(GameManager::Instance().bloodStone, before + 120);
}

TEST_F(BattleScene, ShowsTheWholeMapAndThenWaitsForThePlayer) {
    int beginnings = 0;
    GetBattlePages().ShowBeginning = [&] { ++beginnings; };
    Open("meadow");
    EXPECT_EQ(GameManager::Instance().GameState(), GameStateStruct::ViewMap);
    EXPECT_GT(FindMainCamera()->VisibleRect().height, 24.0f);
    game.RunSeconds(2.1f);
    EXPECT_EQ(GameManager::Instance().GameState(), GameStateStruct::Waiting);
    EXPECT_EQ(beginnings, 1);
    EXPECT_LT(FindMainCamera()->size, 17.5f);
    EXPECT_TRUE(MapController::Instance().portalPlayer);
}

TEST_F(BattleScene, EnemiesWalkOnThePaintedLaneWhereTheyCutCorners) {
    for (const char* map : {"101_01", "101_09", "102_05"}) {
        Open(map);
        game.RunSeconds(2.5f);
        GameManager::Instance().SetGameState(GameStateStruct::Gaming);
        const Field& field = MapController::Instance().GetField();
        const std::vector<Tile*> lanes = FindLanes(field);
        int steps = 0, beside = 0;
        for (const Ref<Unit> enemy = &Enemy(UnitType::Thief); enemy && !enemy->IsDie() && steps < 400;
             ++steps) {
            const Vec2 place = enemy->RootPosition();
            beside += std::ranges::count(lanes, field.GetTile(place.x, place.y)) == 0;
            game.RunSeconds(0.1f);
        }
        EXPECT_GT(steps, 100) << map;
        EXPECT_LT(beside, steps / 5) << map;
    }
}

TEST_F(BattleScene, LeavesNothingBehind) {
    std::vector<std::size_t> left;
    for (int round = 0; round < 3; ++round) {
        Open("meadow");
        game.RunSeconds(2.5f);
        Enemy(UnitType::Peasant);
        ASSERT_TRUE(OpenScene("Menu"));
        game.RunFrames(2);
        left.push_back(CurrentScene().RootCount() + GameManager::Instance().OnHeartChangeEvent.Size());
    }
    EXPECT_EQ(left[2], left[0]);
}

TEST_F(BattleScene, AFaultyMapIsToldAndLeadsBackToTheMenu) {
    ExpectedErrors::Expect("MapData/nowhere.txt");
    Open("nowhere");
    game.RunSeconds(1.0f);
    EXPECT_EQ(ActiveSceneName(), "Menu");
    EXPECT_EQ(MapController::FindInstance(), nullptr);
}

TEST_F(BattleScene, DoesNotBeginWithoutThePagesThatItNeeds) {
    GetBattlePages().OpenGameView = [] { throw std::runtime_error("the result page is damaged"); };
    ExpectedErrors::Expect("the result page is damaged");
    Open("meadow");
    game.RunSeconds(1.0f);
    EXPECT_EQ(ActiveSceneName(), "Menu");
}

TEST_F(BattleScene, FingersMoveTheMapAndTapsReachTiles) {
    TileBase* tapped = nullptr;
    GetBattlePages().ShowBuild = [&](TileBase& tile, bool, bool) { tapped = &tile; };
    Open("meadow");
    game.RunSeconds(2.1f);
    const Object& camera = FindMainCamera()->GetObject();
    Field& field = MapController::Instance().GetField();

    const Vec2 before = camera.Position();
    Touch(InputKind::PointerDown, before);
    Touch(InputKind::PointerMove, before + Vec2{0.0f, 2.0f});
    EXPECT_NEAR(camera.Position().y, before.y - 2.0f, 0.01f);
    Touch(InputKind::PointerUp, FindMainCamera()->ToWorld(Input::PointerPosition()));
    const float released = camera.Position().y;
    game.RunFrames(10);
    EXPECT_LT(camera.Position().y, released);  // the camera glides on
    EXPECT_EQ(tapped, nullptr);
    game.RunSeconds(2.0f);

    TileBase* tile = field.GetTile(8, 5);
    Touch(InputKind::PointerDown, tile->LocalPosition());
    Touch(InputKind::PointerUp, tile->LocalPosition());
    EXPECT_EQ(tapped, tile);
    game.RunSeconds(0.3f);
    EXPECT_NEAR(Distance(camera.Position(), tile->LocalPosition()), 0.0f, 0.01f);
}

TEST_F(BattleScene, ADoubledTapOnABoulderOpensNoRing) {
    int rings = 0;
    GetBattlePages().ShowBuild = [&](TileBase&, bool, bool) { ++rings; };
    Open("102_08");
    game.RunSeconds(2.1f);
    const Tile& cell = *MapController::Instance().GetField().GetTile(13, 1);
    ASSERT_TRUE(cell.decoration);
    for (const auto& [pause, ringsSoFar] : {std::pair{0.0f, 0}, {0.2f, 0}, {0.5f, 1}}) {
        game.RunSeconds(pause);
        Touch(InputKind::PointerDown, cell.LocalPosition());
        Touch(InputKind::PointerUp, cell.LocalPosition());
        EXPECT_FALSE(cell.decoration);
        EXPECT_EQ(rings, ringsSoFar) << pause;
    }
}

TEST_F(BattleScene, TheViewFliesToATileWithoutAJerk) {
    Open("meadow");
    game.RunSeconds(2.1f);
    MapController& battle = MapController::Instance();
    const Object& camera = FindMainCamera()->GetObject();
    FindMainCamera()->size = 18.0f;  // zooms out as far as the map allows
    battle.cameraMove->SetFollowTarget(&battle.GetField().GetTile(0, 4)->GetObject());
    battle.CameraMoveToTarget(battle.GetField().GetTile(0, 4)->LocalPosition(), 0.15f);
    Vec2 last = camera.Position();
    float longest = 0.0f;
    for (int frame = 0; frame < 15; ++frame) {
        game.RunFrames(1);
        if (frame > 4) longest = std::max(longest, Distance(last, camera.Position()));
        last = camera.Position();
    }
    EXPECT_LT(longest, 1.0f);
}

TEST_F(BattleScene, TwoFingersZoomWithinLimits) {
    Open("meadow");
    game.RunSeconds(2.1f);
    const Vec2 middle = FindMainCamera()->GetObject().Position();
    Touch(InputKind::PointerDown, middle - Vec2{1.0f, 0.0f}, 0);
    Touch(InputKind::PointerDown, middle + Vec2{1.0f, 0.0f}, 1);
    game.RunFrames(1);
    Touch(InputKind::PointerMove, middle + Vec2{4.0f, 0.0f}, 1);
    EXPECT_FLOAT_EQ(FindMainCamera()->size, 7.0f);
    Touch(InputKind::PointerUp, middle, 0);
    Touch(InputKind::PointerUp, middle, 1);
    game.RunSeconds(2.0f);
    EXPECT_GE(FindMainCamera()->size, 7.5f);
    EXPECT_LT(FindMainCamera()->size, 7.7f);
}

TEST_F(BattleScene, NobodyBuildsAtAGate) {
    Open("meadow");
    game.RunSeconds(2.1f);
    MapController& battle = MapController::Instance();
    const Tile& gate = *battle.GetField().GetRouteInfo(0).StartingPoints.front();
    const auto isBuiltOn = [&](int row, int col) {
        return battle.ClickTile(Field::GetTilePosition(row, col)) != nullptr;
    };
    EXPECT_FALSE(isBuiltOn(gate.Row(), gate.Col()));
    EXPECT_FALSE(isBuiltOn(gate.Row() - 1, gate.Col()));
    EXPECT_TRUE(isBuiltOn(gate.Row() - 2, gate.Col()));
}

TEST_F(BattleScene, AChainOfTenKillsPaysExperienceWhenItEnds) {
    std::vector<int> ends;
    Open("meadow");
    MapController& battle = MapController::Instance();
    battle.waveMax = 3;
    battle.MultiKIllEndEvent += [&](int length) { ends.push_back(length); };
    for (int i = 0; i < 10; ++i)
        Enemy(UnitType::Peasant).Die(UnitDeathReason::Damage);
    EXPECT_EQ(battle.battle.analytic.KillUnitCount, 10);
    EXPECT_TRUE(battle.units.empty());
    const std::int64_t before = GameManager::Instance().missionExp;
    game.RunSeconds(2.1f);
    EXPECT_EQ(GameManager::Instance().missionExp, before + 55);
    EXPECT_EQ(ends, std::vector{10});
}

TEST_F(BattleScene, ArrivalsCostAHeartAndBossesAllOfThem) {
    std::vector<bool> results;
    GetBattlePages().ShowResult = [&](bool isWin, const BattlePages::Step&) { results.push_back(isWin); };
    Open("meadow");
    MapController::Instance().waveMax = 3;
    Enemy(UnitType::Peasant).Die(UnitDeathReason::EnterPortal);
    EXPECT_EQ(GameManager::Instance().Heart(), 19);
    Enemy(UnitType::KingSlime).Die(UnitDeathReason::EnterPortal);
    EXPECT_EQ(GameManager::Instance().Heart(), 0);
    game.RunSeconds(1.6f);
    EXPECT_EQ(results, std::vector{false});  // after a boss there is no offer to revive
}

TEST_F(BattleScene, ComesOutTheSameAgainAtAnySpeed) {
    for (const UnitSheet& row : DataManager::Instance().GetRowDataList<UnitSheet>())
        PlayerData::Instance().data.meetUnits.push_back(
            row.id);  // nobody is introduced: that takes real time
    const auto play = [&](float speed) {
        Open("meadow");
        // Not before: the end of the last battle may draw numbers as well.
        GameRandom().Seed(7);
        game.RunSeconds(2.5f);
        MapController& battle = MapController::Instance();
        Field& field = battle.GetField();
        const Vec2 start = field.GetRouteInfo(0).StartingPoints.front()->LocalPosition();
        const Vec2 next = *field.GetFlowField(0)->GetTargetPoint(false, start.x, start.y, 0.0f);
        TileBase* lane = field.GetTile(0.5f * (start.x + next.x), 0.5f * (start.y + next.y));
        for (const TrapType trap : {TrapType::Spike, TrapType::Push})
            field.InstallTrap(trap == TrapType::Spike ? lane : lane->ConnectedTiles[0], trap, Direction::Left,
                              8);
        GameWaveList& clock = game.Create("clock").Add<GameWaveList>();
        clock.Init();
        GameManager::Instance().SetGameState(GameStateStruct::Gaming);
        clock.DoPlay();
        GameManager::Instance().SetTimeScale(speed);
        game.RunSeconds(40.0f / speed);
        GameManager::Instance().SetTimeScale(1.0f);
        EXPECT_GT(battle.battle.analytic.KillUnitCount, 0);
        std::vector<float> numbers = {GameManager::Instance().gameTime, GameRandom().Value()};
        for (const Unit* unit : battle.units)
            numbers.insert(numbers.end(), {unit->RootPosition().x, unit->RootPosition().y, unit->curHp});
        return numbers;
    };
    const std::vector<float> first = play(1.0f);
    EXPECT_GT(first.size(), 2u);
    for (const float speed : {1.0f, 2.0f, 4.0f})
        EXPECT_EQ(play(speed), first) << "speed " << speed;
}

TEST_F(BattleScene, TheLastWaveWinsWhenAllItsUnitsHaveComeAndGone) {
    std::vector<bool> results;
    GetBattlePages().ShowResult = [&](bool isWin, const BattlePages::Step&) { results.push_back(isWin); };
    Open("meadow");
    MapController& battle = MapController::Instance();
    battle.waveNum = battle.waveMax = 1;
    battle.livingSpawners = 1;
    Enemy(UnitType::Peasant).Die(UnitDeathReason::Damage);
    game.RunSeconds(2.0f);
    EXPECT_TRUE(results.empty());
    battle.livingSpawners = 0;
    battle.OnWaveOver(1);
    game.RunSeconds(1.6f);
    EXPECT_EQ(results, std::vector{true});
}

/// A battle whose last wave has come.
class LastWave : public BattleScene {
protected:
    LastWave() {
        GetBattlePages().ShowResult = [this](bool isWin, const BattlePages::Step&) {
            results.push_back(isWin);
        };
        Open("meadow");
        game.RunSeconds(2.5f);
        MapController& battle = MapController::Instance();
        battle.waveNum = battle.waveMax = 1;
        GameManager::Instance().SetGameState(GameStateStruct::Gaming);
    }

    std::vector<bool> results;
};

TEST_F(LastWave, DoesNotWaitForThoseWhoHangInEndlessWebsWhereNothingHurtsThem) {
    Unit &caught = Enemy(UnitType::Peasant), &free = Enemy(UnitType::Peasant);
    free.pathFinder->NotMove = true;
    for (const float seconds : {UnitStateSystem::ForEver, 1.0f})
        caught.AddFixedState(StateType::Dizziness, 0.0f, seconds, "AUTO");
    game.RunSeconds(22.0f);
    EXPECT_FALSE(caught.IsDie()) << "somebody else is left";
    free.Die(UnitDeathReason::DieNoGoldBonus);
    const std::int64_t stones = GameManager::Instance().bloodStone;
    game.RunSeconds(10.0f);
    EXPECT_FALSE(caught.IsDie()) << "the traps have had no time for the last one";
    caught.BeAttack(1.0f, UnitDeathReason::Damage);
    game.RunSeconds(19.0f);
    EXPECT_TRUE(results.empty());
    game.RunSeconds(3.0f);
    EXPECT_EQ(results, std::vector{true});
    EXPECT_EQ(GameManager::Instance().bloodStone, stones);
}

TEST_F(LastWave, DoesNotWaitForWhoeverIsHeldInOnePlaceAndHardlyHurt) {
    Unit& unit = Enemy(UnitType::Peasant);
    unit.pathFinder->NotMove = true;
    for (const float share : {1.0f, 0.8f, 0.6f, 0.4f}) {
        unit.curHp = share * unit.MaxHp();
        game.RunSeconds(18.0f);
    }
    EXPECT_TRUE(results.empty()) << "the traps will soon have beaten him";
    game.RunSeconds(40.0f);
    EXPECT_TRUE(results.empty());
    game.RunSeconds(5.0f);
    EXPECT_EQ(results, std::vector{true});
}

TEST_F(LastWave, DoesNotWaitForABossWhoNeitherComesNearerNorIsHurt) {
    Unit& unit = Enemy(UnitType::Yeti);
    unit.pathFinder->NotMove = true;
    game.RunSeconds(170.0f);
    unit.BeAttack(1.0f, UnitDeathReason::Damage);
    game.RunSeconds(170.0f);
    EXPECT_TRUE(results.empty()) << "a trap reaches him now and then";
    game.RunSeconds(12.0f);
    EXPECT_EQ(results, std::vector{true});
}

TEST_F(LastWave, LastsTenMoreMinutesAtMost) {
    Unit& unit = Enemy(UnitType::Yeti);
    unit.pathFinder->NotMove = true;
    for (int minute = 0; minute < 10; ++minute) {
        EXPECT_TRUE(results.empty()) << "minute " << minute;
        unit.curHp = unit.MaxHp();
        unit.BeAttack(1.0f, UnitDeathReason::Damage);
        game.RunSeconds(60.0f);
    }
    game.RunSeconds(5.0f);
    EXPECT_EQ(results, std::vector{true}) << "somebody heals as fast as the traps hurt him";
}

TEST_F(LastWave, IsFoughtToItsEndAlsoAfterALongBattle) {
    MapController& battle = MapController::Instance();
    battle.livingSpawners = 1;
    game.RunSeconds(660.0f);
    battle.livingSpawners = 0;
    Enemy(UnitType::Knight).pathFinder->NotMove = true;
    game.RunSeconds(5.0f);
    EXPECT_TRUE(results.empty());
}

TEST_F(LastWave, IsWonWhenTheLastEnemyFallsInTheFrameInWhichThePlayerClosesTheGame) {
    MapController::Instance().DieTimer(Enemy(UnitType::Peasant), 0.0f);
    Input::Push({.kind = InputKind::Quit});
    game.RunFrames(1);
    EXPECT_EQ(results, std::vector{true});
}

TEST_F(BattleScene, MayEndInTheMiddleOfAnAttack) {
    std::vector<bool> results;
    GetBattlePages().ShowResult = [&](bool isWin, const BattlePages::Step&) { results.push_back(isWin); };
    for (const TrapType trap : {TrapType::Dart, TrapType::Inferno, TrapType::Lightning, TrapType::Spike}) {
        results.clear();
        Open("meadow");
        game.RunSeconds(2.5f);
        MapController& battle = MapController::Instance();
        battle.waveNum = battle.waveMax = 1;
        GameManager::Instance().SetGameState(GameStateStruct::Gaming);
        Field& field = battle.GetField();
        TileBase* place = field.GetTile(8, 3);  // the tile above a wall
        for (int i = 0; i < 3; ++i) {
            Unit& unit = Enemy(UnitType::Peasant);
            unit.GetObject().SetPosition(place->LocalPosition() + Vec2{0.1f * static_cast<float>(i), 0.0f});
            unit.ChangeState(UnitState::BeControll);
            unit.curHp = 0.5f;
        }
        TileBase* below = trap == TrapType::Spike ? place : field.GetTile(7, 3);
        ASSERT_TRUE(field.InstallTrap(below, trap, Direction::Up, 8));
        game.RunSeconds(12.0f);
        EXPECT_EQ(results, std::vector{true}) << NameOf(trap);
    }
}

TEST_F(BattleScene, NoRevivalIsOfferedAgainstWhoTakesAllHearts) {
    for (const auto& [type, isOffered] : {std::pair{UnitType::Peasant, true},
                                          {UnitType::KingSlime, false},
                                          {UnitType::KingSlimeFour, false}}) {  // his drops follow each other
        bool wasOffered = false;
        GetBattlePages().OfferRevive = [&](const BattlePages::Step&) { wasOffered = true; };
        Open("meadow");
        GameManager::Instance().SetHeart(1);
        Enemy(type).Die(UnitDeathReason::EnterPortal);
        EXPECT_EQ(wasOffered, isOffered) << NameOf(type);
    }
}

TEST_F(BattleScene, ARevivalIsOfferedOnceAndTheResultFollows) {
    std::function<void()> decline;
    std::vector<bool> results;
    GetBattlePages().OfferRevive = [&](const BattlePages::Step& step) { decline = step; };
    GetBattlePages().ShowResult = [&](bool isWin, const BattlePages::Step&) { results.push_back(isWin); };
    Open("meadow");
    MapController& battle = MapController::Instance();
    battle.waveMax = 3;
    battle.OnGameOver(false, 1500, false);
    battle.OnGameOver(true, 0, false);  // the offer to revive is open
    ASSERT_TRUE(decline);
    battle.Reborn();
    EXPECT_EQ(GameManager::Instance().Heart(), 7);  // a third of the 20 hearts
    battle.OnGameOver(false, 1500, false);
    EXPECT_EQ(GameManager::Instance().GameState(), GameStateStruct::Over);
    EXPECT_TRUE(results.empty());
    game.RunSeconds(1.6f);
    EXPECT_EQ(results, std::vector{false});
}
