/*
 * Prepares a battle for trap tests and places units in it that hold still.
 */
#include "tests/battle/traps/TrapBattle.h"

#include "battle/traps/projectiles/ProjectileManager.h"

TrapBattle::TrapBattle(std::vector<std::string> rows) : UnitBattle(std::move(rows)) {
    ProjectileManager::Instance().Init();
}

Unit& TrapBattle::Stand(UnitType type, Vec2 position, float health) {
    Unit& unit = Send(type, 1, 1);
    unit.GetObject().SetPosition(position);
    unit.ChangeState(UnitState::BeControll);
    // Both values start equal, so LostBy counts from zero.
    unit.unitData.hp = unit.curHp = health;
    return unit;
}
