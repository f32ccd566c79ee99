#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "data/GameTypes.h"
#include "engine/base/Recycled.h"
#include "engine/scene/Object.h"

class Trap;
class Unit;

/// Lends traps and units, and keeps those that came back for the next who asks. Whoever comes back ends a
/// life: every `Ref` to it turns false. To have a template read ahead, call `LoadTemplate` with its
/// `PathDefine` address.
class ActorManager final : public Singleton<ActorManager> {
public:
    /// Empties the pools, when a battle, the menu or an editor begins.
    void Init();
    void OnGameOver();

    /// Awake, and at its place. None, after an error in the log, when the kind has no template.
    Trap* GetTrap(TrapType type, Vec2 position = {});
    Unit* GetUnit(UnitType type, Vec2 position = {});
    /// Puts it to sleep. Returning it twice is ignored.
    void RecycleTrap(TrapType type, Trap& trap);
    void RecycleUnit(UnitType type, Unit& unit);

private:
    using Pool = RecycledVector<Ref<Object>>;

    static Object* Wake(Pool& pool, const std::string& address, Vec2 position);
    Object* Make(const std::string& address, Vec2 position);
    static void Recycle(Pool& pool, Object& object);
    static void EndLives(Object& object);

    // Traps are built seldom, so each is made anew; this is all that remains of those that came back.
    std::array<std::vector<float>, TrapTypeCount + 2> trapTallies;
    std::array<Pool, UnitTypeCount> units;
    std::array<std::string, UnitTypeCount> unitPaths;  // spelled out once
    Ref<Object> holder;                                // new ones lie below it
    bool isInit = false;
};
