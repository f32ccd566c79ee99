#include "battle/units/ActorManager.h"

#include <algorithm>
#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitRenewal.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

void ActorManager::Init() {
    OnGameOver();
    if (isInit) return;
    isInit = true;
    GameManager::Instance().StateEvents(GameStateStruct::Over) += {this, &ActorManager::OnGameOver};
}

void ActorManager::OnGameOver() {
    trapTallies = {};
    units = {};
    holder = nullptr;
}

Trap* ActorManager::GetTrap(TrapType type, Vec2 position) {
    Object* const object = Make(PathDefine::GetTrapPath(type), position);
    Trap* const trap = object ? object->Find<Trap>() : nullptr;
    std::vector<float>& tallies = trapTallies[static_cast<std::size_t>(type)];
    if (trap && !tallies.empty()) {
        trap->tally = tallies.back();
        tallies.pop_back();
    }
    return trap;
}

void ActorManager::RecycleTrap(TrapType type, Trap& trap) {
    Object& object = trap.GetObject();
    if (!object.IsActiveSelf()) return;  // it is back already
    trapTallies[static_cast<std::size_t>(type)].push_back(trap.tally);
    object.SetActive(false);
    EndLives(object);
    object.Destroy();
}

Unit* ActorManager::GetUnit(UnitType type, Vec2 position) {
    const auto kind = static_cast<std::size_t>(type);
    if (unitPaths[kind].empty()) unitPaths[kind] = PathDefine::GetUnitPath(type);
    Object* object = Wake(units[kind], unitPaths[kind], position);
    if (!object) object = Make(unitPaths[kind], position);
    return object ? object->Find<Unit>() : nullptr;
}

void ActorManager::RecycleUnit(UnitType type, Unit& unit) {
    Recycle(units[static_cast<std::size_t>(type)], unit.GetObject());
}

Object* ActorManager::Wake(Pool& pool, const std::string& address, Vec2 position) {
    while (!pool.empty()) {
        Object* const sleeper = pool.back().Get();
        pool.pop_back();
        if (!sleeper) continue;  // destroyed while it was in the pool
        EndLives(*sleeper);      // those who have met it since it came back don't mean the next unit
        RenewUnit(*sleeper, LoadTemplate(address));
        sleeper->SetPosition(position);
        sleeper->SetActive(true);
        return sleeper;
    }
    return nullptr;
}

Object* ActorManager::Make(const std::string& address, Vec2 position) {
    if (!HasTemplate(address)) {
        LogError("[ActorManager] " + address + " has no template");
        return nullptr;
    }
    if (!holder) holder = &CurrentScene().Create("Actors");
    Object& made = Instantiate(address, holder.Get());
    made.SetPosition(position);
    return &made;
}

void ActorManager::Recycle(Pool& pool, Object& object) {
    if (std::ranges::find(pool, Ref<Object>(object)) != pool.end()) return;  // it is back already
    object.SetActive(false);
    EndLives(object);
    pool.emplace_back(object);
}

void ActorManager::EndLives(Object& object) {
    for (const auto& component : object.Components())
        component->EndLife();
    object.EndLife();
}
