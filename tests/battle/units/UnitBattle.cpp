#include "tests/battle/units/UnitBattle.h"

#include "battle/map/field/Field.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/units/ActorManager.h"
#include "battle/units/UnitMove.h"
#include "battle/units/minions/Unit_Demon.h"
#include "battle/units/minions/Unit_MagicRobot.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"

MapDataStruct UnitBattle::MapOf(std::vector<std::string> rows) {
    MapDataStruct map;
    map.Field = std::move(rows);
    map.Routes = {{std::string("A"), std::string("9")}};
    return map;
}

UnitBattle::UnitBattle(std::vector<std::string> rows, int seed) : UnitBattle(MapOf(std::move(rows)), seed) {}

UnitBattle::UnitBattle(const MapDataStruct& map, int seed)
    : controller(Create("MapController").Add<MapController>()) {
    controller.SetEnabled(false);  // it would start a level of its own
    controller.waveMax = 1;        // this wave never comes, so the battle can't be won
    BeginPlaying();
    GameManager::Instance().GameInit();
    GameRandom().Seed(static_cast<std::uint64_t>(seed));
    EffectManager::Instance().Init();
    ActorManager::Instance().Init();
    ProjectileManager::Instance().Init();
    controller.field = &controller.GetObject().Add<Field>();
    controller.field->Init(map);
    GameManager::Instance().SetGameState(GameStateStruct::Gaming);
}

Unit& UnitBattle::Send(UnitType type, int row, int col) {
    return Send(type, Field::GetTilePosition(row, col));
}

Unit& UnitBattle::Send(UnitType type, Vec2 position) {
    Unit& unit = *ActorManager::Instance().GetUnit(type, position);
    const UnitSheet& row = *DataManager::Instance().GetUnitSheetByType(type);
    if (auto* demon = dynamic_cast<Unit_Demon*>(&unit)) {
        demon->InitDemon(row, position, 0.0f, 0.0f, 0.02f, "lv1");
        return unit;
    }
    if (auto* robot = dynamic_cast<Unit_MagicRobot*>(&unit)) {
        robot->InitMagicRobot(row, position, 0.0f, 0.0f, 0.02f, "lv1", 0);
        return unit;
    }
    unit.Init(row);
    unit.pathFinder->Init(controller.field->GetFlowField(0));
    return unit;
}

void UnitBattle::Run(float seconds) {
    constexpr float FrameSeconds = 1.0f / 60.0f;
    for (float passed = FrameSeconds / 2.0f; passed < seconds; passed += FrameSeconds) {
        GameManager::Instance().gameTime += FrameSeconds;
        RunFrames(1);
    }
}

Unit& UnitBattle::Stand(UnitType type, int row, int col) {
    Unit& unit = Send(type, row, col);
    unit.pathFinder->NotMove = true;
    return unit;
}

bool UnitBattle::RunUntil(float seconds, const std::function<bool()>& isMet) {
    for (; seconds > 0.0f && !isMet(); seconds -= 1.0f / 60.0f)
        Run(1.0f / 60.0f);
    return isMet();
}
