#include <gtest/gtest.h>

#include "battle/map/decorations/Decoration_Box.h"
#include "battle/map/decorations/Projectile_Boulder.h"
#include "battle/map/field/Field.h"
#include "battle/map/moving/MineCart.h"
#include "battle/map/moving/MovingPlatform.h"
#include "battle/map/waves/StageWaveData.h"
#include "battle/traps/Trap.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/types/barrel/Projectile_5024_Barrel.h"
#include "battle/units/UnitMove.h"
#include "battle/units/skills/BaseBomb.h"
#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "data/tables/FieldSheets.h"
#include "tests/ExpectedErrors.h"
#include "tests/battle/units/UnitBattle.h"
#include "ui/UIEvent.h"

namespace {

/// Makes a map with `below` in rows 1 and 2. The way from the gate to the portal runs along row 3.
MapDataStruct YardWith(const std::string& things, const std::string& below = "1000000001") {
    MapDataStruct map = ReadMap("{" + things + "}");
    const MapDataStruct ground = UnitBattle::MapOf({"1111111111", "1A00000091", below, below, "1111111111"});
    map.Field = ground.Field;
    map.Routes = ground.Routes;
    return map;
}

struct Yard : UnitBattle {
    explicit Yard(const std::string& things, const std::string& below = "1000000001")
        : UnitBattle(YardWith(things, below)), field(*controller.field) {}

    Decoration_Box& BoxAt(int row, int col) const {
        return static_cast<Decoration_Box&>(*field.GetTile(row, col)->decoration);
    }

    Field& field;
};

const std::string Pond = "1222222221";
const std::string Raft = R"("movingPlatforms": [{"row": 1, "col": 2, "routeH": [1, 1, 1], "routeV": [0, 0, 0],
    "moveSpeed": 0.48, "stopTime": 2, "terrain": ["00"]}])";
const std::string TunnelPair = R"("rails": [{"type": 2, "startRow": 0, "startCol": 2, "startDirection": 1,
    "endRow": 0, "endCol": 7, "endDirection": 1, "interval": 0.1}])";

}  // namespace

// ---- Platforms

TEST(MovingPlatform, CarriesUnitsAndTrapsOverLavaAndGivesItBack) {
    Yard yard(Raft + R"(, "prebuiltTraps": [{"row": 0, "col": 1, "fieldIndex": 1, "type": 5}])", Pond);
    const Ref<Trap> trap = yard.field.GetMovingTile(1, 3)->InstalledTrap;
    const float trapFrom = trap->GetObject().Position().x;
    Unit& rider = yard.Stand(UnitType::Knight, 1, 2);
    rider.GetObject().SetPosition(rider.RootPosition() + Vec2{0.5f, 0.0f});  // on two tiles of the platform
    yard.Run(3.4f);
    EXPECT_FALSE(rider.IsDie());
    EXPECT_NEAR(rider.RootPosition().x, Field::GetTilePosition(1, 5).x + 0.5f, 0.01f);
    EXPECT_NEAR(trap->GetObject().Position().x - trapFrom, 3.6f, 0.01f);
    EXPECT_TRUE(yard.field.GetTile(1, 2)->IsLava());
    EXPECT_TRUE(yard.field.GetTile(1, 5)->IsPassable && yard.field.IsDynamicObstacle(1, 5));

    const int generation = yard.field.FlowFieldUniqueIndex();
    yard.Run(0.5f);
    EXPECT_EQ(yard.field.FlowFieldUniqueIndex(), generation) << "it stands, so nobody is led anew";
    yard.field.RemoveMovingPlatform(*yard.field.MovingPlatforms().front());
    yard.Run(0.1f);
    EXPECT_FALSE(trap);
    EXPECT_EQ(rider.CurState(), UnitState::Fall);
}

TEST(MovingPlatform, CarriesWhomASkillHolds) {
    for (const SkillType skill : {SkillType::Abduct, SkillType::BleedWheel}) {
        Yard yard(Raft, Pond);
        yard.Run(0.1f);
        TileBase& raft = *yard.field.GetMovingTile(1, 2);
        const Unit& rider = yard.Stand(UnitType::BlackKnight, 1, 2);
        yard.Run(1.0f);
        const float x = rider.RootPosition().x - raft.GetObject().Position().x;
        BaseBomb::Cast(skill, raft);
        yard.Run(0.3f);
        EXPECT_EQ(rider.CurState(), UnitState::BeControll);
        EXPECT_NEAR(rider.RootPosition().x - raft.GetObject().Position().x, x, 0.1f);
    }
}

TEST(MovingPlatform, TakesItsRouteAlongWhenTheMapGrows) {
    Yard yard(Raft, Pond);
    yard.Run(0.1f);
    yard.field.MovingPlatforms().front()->MovePosition(1, 1);
    yard.Run(3.3f);
    EXPECT_TRUE(yard.field.GetMovingTile(2, 7));
    EXPECT_TRUE(yard.field.GetTile(1, 2)->IsLava() && !yard.field.GetTile(2, 7)->IsLava());
}

TEST(MovingPlatform, CrushesNobodyWhoRunsAgainstItsWall) {
    Yard yard(R"("movingPlatforms": [{"row": 2, "col": 4, "routeH": [1], "routeV": [0], "moveSpeed": 0.24,
        "stopTime": 9, "terrain": ["1"]}])");
    Unit& unit = yard.Send(UnitType::Thief, 3, 4);
    unit.unitData.moveSpeed = 5.0f;
    unit.pathFinder->velocity = {0.0f, -1.0f};
    EXPECT_TRUE(yard.RunUntil(5.0f, [&] { return unit.IsDie(); }));
    EXPECT_EQ(unit.deathReason, UnitDeathReason::EnterPortal);
}

TEST(MovingPlatform, BreaksBarricadesAndCrushesOnlyAgainstAWall) {
    Yard yard(
        R"("movingPlatforms": [{"row": 1, "col": 3, "routeH": [1, 1, 1, 1, 1], "routeV": [0, 0, 0, 0, 0],
        "moveSpeed": 0.24, "stopTime": 5, "terrain": ["1"]}])");
    const Ref<Trap> barricade =
        yard.field.InstallTrap(yard.field.GetTile(1, 4), TrapType::Barricade, Direction::Up, 0);
    Unit& unit = yard.Stand(UnitType::Knight, 1, 6);
    ASSERT_TRUE(yard.RunUntil(9.0f, [&] { return unit.IsDie(); }));
    EXPECT_FALSE(barricade);
    EXPECT_EQ(unit.deathReason, UnitDeathReason::CrushedByMovingWall);
    EXPECT_GT(unit.RootPosition().x, Field::GetTilePosition(1, 7).x);
}

TEST(HeavyPlatform, SwitchesOnlyTheTypeOfItsCells) {
    Yard yard(R"("heavyPlatforms": [{"row": 1, "col": 3, "upTime": 1, "downTime": 2, "terrain": ["00"]}])");
    for (const TileType type : {TileType::Lava, TileType::Lava, TileType::Floor}) {
        yard.Run(1.1f);
        EXPECT_EQ(yard.field.GetTile(2, 3)->tileType, type);
        EXPECT_EQ(yard.field.GetTile(1, 4)->tileType, TileType::Floor);
        EXPECT_TRUE(yard.field.GetTile(2, 3)->IsPassable);
    }
}

// ---- Rails

TEST(MineCart, HitsEachUnitOnceAndABombCartOnlyTheFirst) {
    struct Case {
        MineCart::Kind kind;
        int hits, stones;
    };
    for (const Case& each : {Case{MineCart::Kind::Plain, 2, 0}, Case{MineCart::Kind::Gold, 2, 6},
                             Case{MineCart::Kind::Bomb, 1, 0}}) {
        Yard yard(R"("rails": [{"startRow": 1, "startCol": 0, "endRow": 1, "endCol": 9, "interval": 5}])",
                  "1666666661");
        int hits = 0;
        for (const int col : {2, 6}) {
            Unit& unit = yard.Stand(UnitType::BlackKnight, 2, col);
            unit.OnBeAttack += [&](Unit&) { ++hits; };
        }
        const std::int64_t stones = GameManager::Instance().bloodStone;
        std::vector<Tile*> rail;
        for (int col = 0; col < 10; ++col)
            rail.push_back(yard.field.GetTile(2, col));
        const MineCart* const cart = MineCart::Send(rail, each.kind, yard.controller.GetObject());
        yard.Run(6.0f);
        EXPECT_EQ(hits, each.hits);
        EXPECT_EQ(GameManager::Instance().bloodStone - stones, each.stones);
        EXPECT_FALSE(cart->IsActive());
    }
}

TEST(Tunnel, SendsABarrelOnFromItsExit) {
    Yard yard(TunnelPair);
    auto& barrel =
        *ProjectileManager::Instance().Get<Projectile_5024_Barrel>(ProjectileDefine::Projectile_5024_Barrel);
    barrel.Launch(Field::GetTilePosition(1, 2), {}, {}, 0);
    ASSERT_TRUE(yard.RunUntil(1.0f, [&] { return !barrel.IsActive(); }));
    ASSERT_TRUE(yard.RunUntil(3.0f, [&] { return barrel.IsActive(); }));
    EXPECT_LT(Distance(barrel.GetObject().Position(), Field::GetTilePosition(1, 7)), 1.0f);
}

TEST(Tunnel, MovesEveryLoadToItsExitButNoBoss) {
    Yard yard(TunnelPair);
    Unit& first = yard.Stand(UnitType::Knight, 1, 2);
    first.AddFixedState(StateType::Freeze, 0.0f, 20.0f, "AUTO");
    ASSERT_TRUE(yard.RunUntil(1.0f, [&] { return !first.IsActive(); }));
    Unit &second = yard.Stand(UnitType::Thief, 1, 2), &boss = yard.Stand(UnitType::Yeti, 1, 2);
    yard.Run(4.0f);
    for (const Unit* unit : {&first, &second}) {
        EXPECT_FALSE(unit->IsDie());
        EXPECT_LT(Distance(unit->RootPosition(), Field::GetTilePosition(1, 7)), 1.0f);
    }
    EXPECT_EQ(first.CurState(), UnitState::Freeze);
    EXPECT_LT(boss.RootPosition().x, 4.0f);
}

TEST(Tunnel, PassesARollingBarrelOn) {
    Yard yard(TunnelPair);
    const Ref barrel = ProjectileManager::Instance().Get<Projectile_5024_Barrel>("Projectile_5024_Barrel");
    Projectile_5024_Barrel::BarrelData data;
    data.speed = 3.6f;
    barrel->Launch(Field::GetTilePosition(3, 2), {0.0f, -1.0f}, data, 0);
    ASSERT_TRUE(yard.RunUntil(3.0f, [&] { return !barrel || !barrel->IsActive(); }));
    ASSERT_TRUE(barrel) << "it broke on the tunnel";
    ASSERT_TRUE(yard.RunUntil(3.0f, [&] { return barrel->IsActive(); }));
    yard.Run(0.3f);
    ASSERT_TRUE(barrel);
    const Vec2 way = barrel->GetObject().Position() - Field::GetTilePosition(1, 7);
    EXPECT_NEAR(way.x, 0.0f, 0.01f);
    EXPECT_NEAR(way.y, 0.3f * data.speed, 0.1f);
}

TEST(Tunnel, KeepsNobodyWhenItsExitIsTakenAway) {
    Yard yard(TunnelPair);
    const Ref<Unit> inside = yard.Stand(UnitType::Knight, 1, 2);
    ASSERT_TRUE(yard.RunUntil(1.0f, [&] { return !inside->IsActive(); }));
    yard.field.SetTile(0, 7, TileType::Wall, true, true);
    yard.field.SetTiles(yard.field.Tiles());
    EXPECT_FALSE(inside);
    Unit& next = yard.Stand(UnitType::Knight, 1, 2);
    yard.Run(2.0f);
    EXPECT_TRUE(next.IsActive());
}

// ---- Decorations

TEST(Vault, IsDentedByABarrelWhichBreaksOnIt) {
    Yard yard(R"("decorations": [{"type": "Vault", "row": 2, "col": 3}])");
    yard.field.InstallTrap(yard.field.GetTile(1, 0), TrapType::Barrel, Direction::Right, 8)
        ->ChangeState(TrapState::Attack);
    const Unit& behind = yard.Stand(UnitType::Knight, 1, 6);
    yard.Run(3.0f);
    EXPECT_LT(yard.BoxAt(2, 3).CurrentHp(), yard.BoxAt(2, 3).MaxHp());
    EXPECT_EQ(behind.curHp, behind.MaxHp());
}

TEST(Vault, PaysOnceAndFreesItsFourCellsWhenTheStonesHaveLanded) {
    Yard yard(R"("decorations": [{"type": "Vault", "row": 2, "col": 3}])");
    GameManager& game = GameManager::Instance();
    const auto freeCells = [&] {
        return yard.field.IsPassable(2, 3, false) + yard.field.IsPassable(2, 4, false) +
               yard.field.IsPassable(1, 3, false) + yard.field.IsPassable(1, 4, false);
    };
    EXPECT_EQ(game.containerCount, 1);
    Decoration_Box& vault = yard.BoxAt(2, 3);
    for (const auto& [share, look] :
         {std::pair{0.39f, "look1"}, std::pair{0.01f, "look2"}, std::pair{0.4f, "look3"}}) {
        vault.BeAttack(share * vault.MaxHp(), UnitDeathReason::Damage);
        EXPECT_TRUE(vault.GetObject().FindBelow(look)->IsActive()) << look;
    }
    const std::int64_t stones = game.bloodStone;
    for (int i = 0; i < 3; ++i)
        vault.BeAttack(vault.MaxHp(), UnitDeathReason::Damage);
    EXPECT_NEAR(static_cast<double>(game.bloodStone - stones), 45.0, 15.0);
    EXPECT_EQ(game.containerCount, 0);
    yard.Run(1.0f);
    EXPECT_EQ(freeCells(), 0);
    yard.Run(0.5f);
    EXPECT_EQ(freeCells(), 4);
}

TEST(Tomb, LetsOutTheLevelsCommonKindsOrDiesEmpty) {
    for (const bool hasCommonKind : {true, false}) {
        Yard yard(R"("decorations": [{"type": "Tomb", "row": 2, "col": 3, "eventId": -1}])");
        yard.controller.waveData = std::make_shared<StageWaveData>();
        yard.controller.waveData->allowedUnitTypes = {UnitType::Nobility,
                                                      hasCommonKind ? UnitType::Thief : UnitType::Yeti};
        yard.BoxAt(2, 3).Die(UnitDeathReason::Damage);
        yard.Run(0.3f);
        EXPECT_EQ(yard.controller.units.size() >= 3, hasCommonKind);
        for (const Unit* unit : yard.controller.units)
            EXPECT_EQ(unit->Type(), UnitType::Thief);
        EXPECT_TRUE(yard.field.IsPassable(2, 3, false) && yard.field.IsPassable(1, 4, false));
    }
}

TEST(SurpriseBox, IsMostlyAVault) {
    Yard yard("");
    int vaults = 0;
    for (int i = 0; i < 60; ++i) {
        yard.field.Init(YardWith(R"("decorations": [{"type": "Random", "row": 2, "col": 3}])"));
        const std::int64_t stones = GameManager::Instance().bloodStone;
        yard.BoxAt(2, 3).Die(UnitDeathReason::Damage);
        vaults += GameManager::Instance().bloodStone > stones;
    }
    EXPECT_NEAR(vaults, 42, 10);
}

TEST(Builder, LeavesOneBridgeThatCanBeBrokenAgain) {
    Yard yard("", "1002000001");
    const Vec2 shore = Field::GetTilePosition(2, 3) + Vec2{0.0f, 0.75f};
    Unit &builder = yard.Send(UnitType::Builder, shore), &second = yard.Send(UnitType::Builder, shore);
    Tile& water = *yard.field.GetTile(2, 3);
    ASSERT_TRUE(yard.RunUntil(2.0f, [&] { return water.IsPassable; }));
    EXPECT_EQ(builder.deathReason, UnitDeathReason::DieNoGoldBonus);
    EXPECT_EQ(second.curHp, second.MaxHp()) << "neither a blast nor a second bridge";
    water.decorationBride->BeAttack(1e6f, UnitDeathReason::Damage);
    EXPECT_TRUE(water.IsLava() && !yard.field.IsPassable(2, 3, false));
}

TEST(Boulder, RollsUntilItIsSpentOrMeetsABoss) {
    for (const auto& [third, kills] : {std::pair{UnitType::Knight, 3}, std::pair{UnitType::Yeti, 2}}) {
        Yard yard("");
        std::vector<Unit*> row;
        for (const UnitType type : {UnitType::Peasant, UnitType::Knight, third, UnitType::Peasant})
            row.push_back(&yard.Stand(type, 1, 3 + static_cast<int>(row.size())));
        DecorationSheet sheet;
        sheet.param1 = 3.0f;
        const Ref boulder = ProjectileManager::Instance().Get<Projectile_Boulder>("Projectile_Boulder");
        boulder->Init(Field::GetTilePosition(1, 1), {1.0f, 0.0f}, Decoration_Boulder::BoulderType::Boulder,
                      sheet);
        EXPECT_TRUE(yard.RunUntil(4.0f, [&] { return !boulder; }));
        EXPECT_EQ(std::ranges::count(row, UnitDeathReason::Boulder, &Unit::deathReason), kills);
    }
}

TEST(Boulder, BreaksTheBarricadeThatStopsIt) {
    Yard yard(R"("decorations": [{"type": "Boulder", "row": 1, "col": 1, "rotation_dir": 0}])");
    const Ref<Trap> barricade =
        yard.field.InstallTrap(yard.field.GetTile(1, 4), TrapType::Barricade, Direction::Up, 0);
    const Unit& beyond = yard.Stand(UnitType::Peasant, 1, 6);
    yard.field.GetTile(1, 1)->decoration->TouchLaunch();
    yard.Run(4.0f);
    EXPECT_FALSE(barricade);
    EXPECT_FALSE(beyond.IsDie());
}

TEST(Boulder, BlocksItsCellUntilItIsTappedAndSinksInLava) {
    Yard yard(R"("decorations": [{"type": "Boulder", "row": 1, "col": 1, "rotation_dir": 0}])", "1002000001");
    const Unit& beyond = yard.Stand(UnitType::Peasant, 1, 5);
    const Unit& before = yard.Stand(UnitType::Peasant, 1, 2);
    EXPECT_FALSE(yard.field.IsPassable(1, 1, false));
    yard.field.GetTile(1, 1)->decoration->TouchLaunch();
    yard.Run(4.0f);
    EXPECT_TRUE(yard.field.IsPassable(1, 1, false));
    EXPECT_EQ(before.deathReason, UnitDeathReason::Boulder);
    EXPECT_FALSE(beyond.IsDie());
}

TEST(IcePatch, MakesUnitsSlideUnlessSomethingIsBuiltOnIt) {
    Yard yard(R"("decorations": [{"type": "Ice", "row": 1, "col": 3}])");
    const Unit& unit = yard.Stand(UnitType::Knight, 1, 3);
    for (const bool isFree : {true, false}) {
        yard.Run(0.1f);
        EXPECT_EQ(unit.pathFinder->IsOnIceFloor, isFree);
        yard.field.InstallTrap(yard.field.GetTile(1, 3), TrapType::Tar, Direction::Up, 0);
    }
}

TEST(IcePatch, LetsNobodySlideToAndFroForEver) {
    MapDataStruct map = ReadMap(R"({"decorations": [{"type": "Ice", "row": 5, "col": 3},
                                                    {"type": "Ice", "row": 5, "col": 4}]})");
    const MapDataStruct ground = UnitBattle::MapOf(
        {"111111111", "1220000A1", "111101111", "111101111", "111101111", "111191111", "111111111"});
    map.Field = ground.Field;
    map.Routes = ground.Routes;
    for (const UnitType type : {UnitType::Peasant, UnitType::Bandit, UnitType::Thief}) {
        UnitBattle battle(map);
        const Unit& unit = battle.Send(type, 5, 6);
        EXPECT_TRUE(battle.RunUntil(20.0f, [&] { return unit.pathFinder->IsArriveDestnation(); }))
            << NameOf(type) << " at " << unit.RootPosition().x << ", " << unit.RootPosition().y;
    }
}

TEST(UnitSquad, ComesOutWhenTheMapIsReady) {
    Yard yard(
        R"("decorations": [{"type": "UnitSquad", "row": 1, "col": 3}, {"type": "DemonLord", "row": 1, "col": 5}])");
    EventCenter::Broadcast(UIEvent::MAP_INIT_OVER);
    ASSERT_EQ(yard.controller.friendlyUnits.size(), 2u);
    EXPECT_EQ(yard.controller.friendlyUnits.back()->Type(), UnitType::DemonLord);
}

TEST(MapThings, ThatAreBrokenAreNamedAndLeftOut) {
    const std::pair<std::string, std::string> cases[] = {
        {R"("movingPlatforms": [{"row": 1, "col": 1, "routeH": [1], "routeV": [], "terrain": ["0"]}])",
         "\"movingPlatforms\", entry 1: its route"},
        {R"("movingPlatforms": [{"row": 1, "col": 1, "routeH": [20], "routeV": [0], "terrain": ["0"]}])",
         "it leaves the map"},
        {R"("heavyPlatforms": [{"row": 4, "col": 1, "upTime": 1, "downTime": 1, "terrain": ["00"]}])",
         "\"heavyPlatforms\", entry 1"},
        {R"("rails": [{"type": 2, "startRow": 0, "startCol": 2, "startDirection": 1, "endRow": 40}])",
         "\"rails\", entry 1: it needs two ends"},
        {R"("rails": [{"startRow": 0, "startCol": 2, "endRow": 0, "endCol": 7, "interval": 2}])",
         "no cart can run"},
        {R"("decorations": [{"type": "Ice", "row": 1, "col": 5}, {"type": "Vault", "row": 1, "col": 1}])",
         "\"decorations\", entry 2"},
        {R"("decorations": [{"type": "Tomb", "row": 2, "col": 1, "eventId": 7}])", "has no row"},
        {R"("decorations": [{"type": "Fountain", "row": 2, "col": 1}])", "no such template"},
        {R"("prebuiltTraps": [{"row": 0, "col": 5, "direction": 2}, {"row": 40, "col": 3, "direction": 2}])",
         "\"prebuiltTraps\", entry 2"},
        {R"("prebuiltTraps": [{"row": 0, "col": 5, "direction": 2}, {"row": 0, "col": 6, "direction": 2},
            {"row": 0, "col": 5, "direction": 2}])",
         "\"prebuiltTraps\", entry 3"}};
    for (const auto& [things, message] : cases) {
        ExpectedErrors::Expect(message);
        Yard yard(things);
        const Unit& unit = yard.Stand(UnitType::Peasant, 1, 2);
        yard.Run(1.2f);
        EXPECT_FALSE(unit.IsDie()) << things;
        EXPECT_EQ(GameManager::Instance().containerCount, 0);
    }
}

TEST(MapThings, ATrapThatLooksNowhereIsLeftOut) {
    ExpectedErrors::Expect("\"prebuiltTraps\", entry 1");
    const Yard yard(R"("prebuiltTraps": [{"row": 0, "col": 3, "direction": 1000000000},
                                         {"row": 0, "col": 5, "direction": 2}])");
    EXPECT_FALSE(yard.field.GetTile(0, 3)->InstalledTrap);
    EXPECT_TRUE(yard.field.GetTile(0, 5)->InstalledTrap);
}
