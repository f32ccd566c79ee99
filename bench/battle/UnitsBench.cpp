#include <benchmark/benchmark.h>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/traps/Trap.h"
#include "battle/traps/equipment/EquipmentType.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/units/ActorManager.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "bench/Allocations.h"
#include "bench/BenchWindow.h"
#include "bench/DrawCalls.h"
#include "bench/Rounds.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/RandomUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/FrameLoop.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/sevendays/NoobSevenDaysSystem.h"

namespace {

constexpr int FramesPerMinute = 60 * 60;

benchmark::Counter PerFrame(std::size_t sum) {
    return {static_cast<double>(sum), benchmark::Counter::kAvgIterations};
}

/// Makes a map with one long way, back and forth between walls.
MapDataStruct Serpentine() {
    MapDataStruct map;
    map.Field.emplace(21, "1000000000001");
    for (std::size_t row = 0; row < 21; row += 2)
        (*map.Field)[row] = row % 4 == 0 ? "1011111111111" : "1111111111101";
    map.Field->front() = map.Field->back() = "1111111111111";
    (*map.Field)[1][11] = 'A';
    (*map.Field)[19][4] = '9';
    map.Routes = {{std::string("A"), std::string("9")}};
    return map;
}

/// A battle with this many enemies on their way.
struct Crowded {
    /// The kinds in `first` take turns.
    explicit Crowded(int count, std::vector<UnitType> first = {UnitType::Peasant, UnitType::Thief,
                                                               UnitType::Knight, UnitType::Nobility})
        : count(count), controller(scene.Create("MapController").Add<MapController>()) {
        Time() = {};
        controller.SetEnabled(false);
        controller.waveMax = 1;
        DataManager::Instance().Init();
        EffectManager::Instance().Init();
        ActorManager::Instance().Init();
        ProjectileManager::Instance().Init();
        GameRandom().Seed(1);
        Field& field = controller.GetObject().Add<Field>();
        controller.field = &field;
        field.Init(Serpentine());
        GameManager::Instance().gameTime = 10.0f;
        ModeBuff::values._goldMode_InitalRoleHpChange = 1'000'000;  // number of hearts
        GameManager::Instance().SetHeart(AllAbility::Heart());
        // A boss at the portal takes all hearts and would end the battle.
        GameManager::Instance().OnHeartChangeEvent = [](int) {
            GameManager::Instance().SetHeart(AllAbility::Heart());
        };
        GameManager::Instance().SetGameState(GameStateStruct::Gaming);
        for (int i = 0; i < count; ++i)
            Send(first[static_cast<std::size_t>(i) % first.size()]);
        for (int i = 0; i < 60; ++i)
            RunFrame();
    }

    void Send(UnitType type) {
        const Vec2 place{GameRandom().Range(2.0f, 13.0f),
                         1.2f * (0.5f + 2.0f * GameRandom().Range(3, 10)) + 1.2f};
        Unit& unit =
            *ActorManager::Instance().GetUnit(type, place + Vec2{0.0f, GameRandom().Range(-0.3f, 0.3f)});
        unit.Init(*DataManager::Instance().GetUnitSheetByType(type));
        unit.pathFinder->Init(controller.field->GetFlowField(0));
    }

    void BuildTraps(int wanted) {
        constexpr TrapType OnWalls[] = {TrapType::Dart, TrapType::Push, TrapType::Inferno,
                                        TrapType::Lightning};
        constexpr TrapType OnFloors[] = {TrapType::Spike, TrapType::Tar};
        Field& field = *controller.field;
        for (int i = 0; i < wanted; ++i) {
            const bool isOnWall = i % 3 != 0;
            const int row = 2 + 2 * (i % 9) + (isOnWall ? 0 : 1), col = 2 + i / 9;
            const TrapType type = isOnWall ? OnWalls[i % 4] : OnFloors[i % 2];
            field.InstallTrap(field.GetTile(row, col), type, Direction::Up, 0);
        }
    }

    /// Builds the missing ones of the traps: all kinds in turn, fully upgraded and with golden equipment.
    void BuildArsenal() {
        Field& field = *controller.field;
        PlayerData::Instance().data.curEquip = equipment;
        for (int i = 0; i < std::ssize(arsenal); ++i) {
            Ref<Trap>& trap = arsenal[static_cast<std::size_t>(i)];
            if (trap) continue;
            const auto type = static_cast<TrapType>(i % TrapTypeCount);
            const auto build =
                static_cast<BuildType>(DataManager::Instance().GetTrapSheetByType(type)->buildType);
            const bool isOnFloor = build == BuildType::Floor || build == BuildType::FloorAllDir;
            // Barricades are built behind the portal, where they block no way.
            const bool isBarricade = type == TrapType::Barricade;
            const int row = isBarricade ? 1 : 2 + 2 * (i % 9) + (isOnFloor ? 1 : 0),
                      col = isBarricade ? 1 + i / TrapTypeCount : 3 + i / 9;
            trap = field.InstallTrap(field.GetTile(row, col), type, Direction::Up, 2);
            if (!trap) continue;
            trap->trapData.trapLv = 10;
            for (int tier = 1; tier <= 4; ++tier)
                trap->UpGradeTier(tier, 1 + (i / TrapTypeCount + tier) % 2, 0);
        }
        PlayerData::Instance().data.curEquip = {};
    }

    std::size_t CountArsenal() const {
        return static_cast<std::size_t>(
            std::ranges::count_if(arsenal, [](const Ref<Trap>& trap) { return bool(trap); }));
    }

    /// Builds destroyed traps again, four times a second.
    bool Repair() {
        const bool isDue = Time().frame % 15 == 0 && CountArsenal() < arsenal.size();
        if (isDue) BuildArsenal();
        return isDue;
    }

    /// Sends so many enemies of all kinds against 60 traps of all kinds, and plays until the pools have grown
    /// as large as that needs.
    void BeginGreatFight(int enemies) {
        constexpr UnitType Friends[] = {UnitType::Demon, UnitType::DemonLord, UnitType::Frog,
                                        UnitType::MagicRobot};
        for (int id = 0; id < static_cast<int>(EquipmentType::Count); ++id)
            equipment[id] =
                std::make_shared<BaseEquipItem>(BaseEquipItem{.Id = id, .Quality = QualityState::Golden});
        arsenal.resize(60);
        BuildArsenal();
        kinds.clear();
        for (int kind = 0; kind < UnitTypeCount; ++kind) {
            const auto type = static_cast<UnitType>(kind);
            const UnitSheet* const row = DataManager::Instance().GetUnitSheetByType(type);
            if (row && std::ranges::count(Friends, type) == 0) kinds.push_back(type);
        }
        count = enemies;
        for (int i = 0; i < Rounds(3 * FramesPerMinute); ++i) {
            Repair();
            RunFrame();
        }
    }

    static bool IsEnemy(const Unit* unit) { return unit->GetCampType() != CampType::Player; }

    /// Keeps the number of enemies constant: adds new ones for those that have fallen or arrived, and removes
    /// any of them for those that were summoned.
    void KeepCount() {
        const std::vector<Unit*>& units = controller.battle.crowd.Units();
        auto enemies = std::ranges::count_if(units, IsEnemy);
        for (; enemies < count; ++enemies)
            Send(kinds[sent++ % kinds.size()]);
        while (enemies > count) {
            Unit* const unit = RandomUtility::AnyOf(units, GameRandom());
            if (!IsEnemy(unit)) continue;
            unit->Recycle();
            --enemies;
        }
    }

    void RunFrame() {
        KeepCount();
        GameManager::Instance().gameTime += 1.0f / 60.0f;
        RunFrameOf(scene, 1.0 / 60.0);
    }

    /// Counts everything that is made once and then kept: objects for a pool that has run out, ways to a
    /// tile, and the save's counters for new causes of death.
    std::uint64_t Stock() const {
        std::uint64_t stock = scene.TreeChanges();
        for (int way = RouteInfo::ToTile; controller.field->GetFlowField(way); ++way)
            ++stock;
        for (const auto& [kind, counts] : PlayerData::Instance().data.achievementData.unitid_dieReason_count)
            stock += counts.Size();
        return stock;
    }

    /// Measures the frames. Also counts the units, and the frames that allocate memory, which only those may
    /// do that build or lose a trap or add to `Stock`.
    void Measure(benchmark::State& state) {
        const std::size_t sentBefore = sent;
        std::size_t units = 0, traps = 0;
        int steadyFrames = 0, allocatingFrames = 0, growingFrames = 0;
        std::uint64_t stock = Stock();
        for (auto _ : state) {
            if (Repair()) stock = Stock();
            const std::size_t allocationsBefore = AllocationCount(), trapsBefore = CountArsenal();
            RunFrame();
            units += static_cast<std::size_t>(controller.battle.crowd.Count());
            traps += trapsBefore;
            const std::uint64_t stockBefore = std::exchange(stock, Stock());
            if (CountArsenal() < trapsBefore) continue;
            ++(stock == stockBefore ? steadyFrames : growingFrames);
            allocatingFrames += stock == stockBefore && AllocationCount() != allocationsBefore;
        }
        state.counters["steadyFrames"] = steadyFrames;
        state.counters["growingFrames"] = growingFrames;
        state.counters["allocatingFrames"] = allocatingFrames;
        state.counters["units"] = PerFrame(units);  // including the player's own
        state.counters["newcomers"] = PerFrame(sent - sentBefore);
        if (!arsenal.empty()) state.counters["traps"] = PerFrame(traps);
    }

    int count;
    std::vector<UnitType> kinds{UnitType::Peasant};  // kinds of the enemies that are added later
    std::size_t sent = 0;
    std::vector<Ref<Trap>> arsenal;
    decltype(PlayerDataStruct::curEquip) equipment;
    Scene scene;
    MapController& controller;
};

}  // namespace

/// Simulates a frame in which all enemies walk.
static void WalkingEnemies(benchmark::State& state) {
    Crowded battle(static_cast<int>(state.range(0)));
    battle.Measure(state);
}
BENCHMARK(WalkingEnemies)->Arg(0)->Arg(300)->Iterations(Rounds(1200))->Unit(benchmark::kMicrosecond);

/// Simulates the same with simple traps along the way, which attack and kill.
static void FightingEnemies(benchmark::State& state) {
    Crowded battle(300);
    battle.BuildTraps(static_cast<int>(state.range(0)));
    for (int i = 0; i < 300; ++i)
        battle.RunFrame();
    for (auto _ : state)
        battle.RunFrame();
}
BENCHMARK(FightingEnemies)->Arg(0)->Arg(60)->Unit(benchmark::kMicrosecond);

/// Simulates enemies of all kinds against 60 traps of all kinds. With 300 enemies, a frame should take at
/// most twice as long as `LibraryAlone`; with 600, at most 2.6 times as long as with 300. More than twice,
/// since they share the same way: each touches 1.7 times as many others, whom the physics library has to
/// find. It runs for three minutes, because a single one depends too much on which enemies happen to be
/// there.
static void FightingTheArsenal(benchmark::State& state) {
    Crowded battle(0);
    battle.BeginGreatFight(static_cast<int>(state.range(0)));
    battle.Measure(state);
}
BENCHMARK(FightingTheArsenal)
    ->Arg(300)
    ->Arg(600)
    ->Iterations(Rounds(3 * FramesPerMinute))
    ->Unit(benchmark::kMicrosecond);

/// Draws the same fight, which takes one draw call.
static void DrawingTheArsenal(benchmark::State& state) {
    OpenBenchWindow();
    Crowded battle(0);
    SetScreenSize({270.0f, 480.0f});  // few pixels, because the processor may have to paint them
    Object& camera = battle.scene.Create("camera");
    camera.Add<Camera>().size = 14.0f;
    camera.SetPosition({7.8f, 12.6f});
    battle.BeginGreatFight(static_cast<int>(state.range(0)));
    for (int i = 0; i < 60; ++i) {  // the first pictures load the textures
        battle.RunFrame();
        DrawEverything();
    }
    const std::size_t callsBefore = DrawCallCount();
    std::size_t allocations = 0;
    for (auto _ : state) {
        battle.Repair();
        battle.RunFrame();
        const std::size_t before = AllocationCount();
        DrawEverything();
        allocations += AllocationCount() - before;
    }
    state.counters["allocationsOfDrawing"] = PerFrame(allocations);
    state.counters["drawCalls"] = PerFrame(DrawCallCount() - callsBefore);
}
BENCHMARK(DrawingTheArsenal)->Arg(300)->Arg(600)->Iterations(Rounds(300))->Unit(benchmark::kMicrosecond);

/// Simulates the same fight without (0) and with (1) missions, achievements and the seven days, which may
/// take 5 % more time.
static void FightingWithMissions(benchmark::State& state) {
    Crowded battle(300);
    battle.BuildTraps(60);
    PlayerDataStruct& save = PlayerData::Instance().data;
    const bool isListening = state.range(0) == 1;
    if (isListening) {
        save.missionProgress = 11010;
        DailyMissionManager::Instance().Init();
        AchievementSystem::isUnlock = true;
        AchievementSystem::Init();
        NoobSevenDaysSystem::Instance().InitSystem();
    }
    for (int i = 0; i < 300; ++i)
        battle.RunFrame();
    for (auto _ : state) {
        for (DailyMissionStruct& mission : save.dailyMission.weekMissionStructs)
            mission.curCount = 0;  // so that the missions go on counting
        battle.RunFrame();
    }
    if (isListening) NoobSevenDaysSystem::Instance().GetObject().DestroyNow();
    AchievementSystem::isUnlock = false;
    save.missionProgress = -1;
}
BENCHMARK(FightingWithMissions)->Arg(0)->Arg(1)->Iterations(Rounds(1200))->Unit(benchmark::kMicrosecond);

/// Simulates 300 enemies of all kinds that use their skills while they walk. At most 1.5 times as long as
/// `WalkingEnemies/300`.
static void CastingEnemies(benchmark::State& state) {
    std::vector<UnitType> kinds = {UnitType::Spliter, UnitType::MoleBoss, UnitType::MoleMiner,
                                   UnitType::Yeti};
    for (int kind = 0; kind <= static_cast<int>(UnitType::Pharaoh); ++kind)
        kinds.push_back(static_cast<UnitType>(kind));
    Crowded battle(300, kinds);
    battle.controller.isFinal = true;  // no more units are summoned, so their number stays
    battle.Measure(state);
}
BENCHMARK(CastingEnemies)->Iterations(Rounds(1200))->Unit(benchmark::kMicrosecond);

/// Simulates four rafts that move along the way. At most 1.2 times as long as `WalkingEnemies/300`.
static void EnemiesAndPlatforms(benchmark::State& state) {
    Crowded battle(300);
    MovingPlatformData raft;
    raft.Col = 2;
    raft.RouteH = {1, 1, 1, 1, 1};
    raft.RouteV = {0, 0, 0, 0, 0};
    raft.MoveSpeed = 0.24f;
    raft.Terrain = {"0000"};
    for (const int row : {5, 9, 13, 17}) {
        raft.Row = row;
        battle.controller.field->InitMovingPlatforms({raft});
    }
    battle.Measure(state);
}
BENCHMARK(EnemiesAndPlatforms)->Iterations(Rounds(1200))->Unit(benchmark::kMicrosecond);
