#pragma once

#include <array>
#include <string>
#include <vector>

#include "data/GameTypes.h"
#include "engine/base/Recycled.h"
#include "engine/base/Singleton.h"
#include "engine/scene/Object.h"

class Trap;
class Unit;

/// Lends traps and units, and keeps the objects of units that came back for the next ones. Coming back ends a
/// life: every `Ref` to it turns false. To have a template read ahead, call `LoadTemplate` with its
/// `PathDefine` address.
class ActorManager final : public Singleton<ActorManager> {
public:
    /// Empties the pools, when a battle, the menu or an editor begins.
    void Init();
    void OnGameOver();

    /// Both return an active object at that place; null, after an error in the log, when the kind has no
    /// template.
    Trap* GetTrap(TrapType type, Vec2 position = {});
    Unit* GetUnit(UnitType type, Vec2 position = {});
    /// Both switch the object off and take it back. Returning it twice does nothing.
    void RecycleTrap(TrapType type, Trap& trap);
    void RecycleUnit(UnitType type, Unit& unit);

private:
    using Pool = RecycledVector<Ref<Object>>;

    static Object* Wake(Pool& pool, const std::string& address, Vec2 position);
    Object* Make(const std::string& address, Vec2 position);
    static void Recycle(Pool& pool, Object& object);
    static void EndLives(Object& object);

    // Traps are built seldom, so each is made anew. Only this number remains of each trap that came back.
    std::array<std::vector<float>, TrapTypeCount + 2> trapTallies;
    std::array<Pool, UnitTypeCount> units;
    std::array<std::string, UnitTypeCount> unitPaths;  // put together only once
    Ref<Object> holder;                                // parent of new objects
    bool isInit = false;
};
