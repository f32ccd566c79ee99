#pragma once

#include <array>
#include <vector>

#include "core/Singleton.h"
#include "data/GameTypes.h"
#include "engine/scene/Object.h"

class Trap;
class Unit;

/// Lends traps and units, and keeps those that came back for the next who asks. Whoever comes back ends a
/// life: every `Ref` to it turns false.
class ActorManager final : public Singleton<ActorManager> {
public:
    /// Empties the pools, when a battle, the menu or an editor begins. Templates stay.
    void Init();
    void OnGameOver();

    /// Reads the kind's template ahead, so that nobody has to wait in the battle. False when there is none.
    bool AddTrapPrefab(TrapType type);
    bool AddUnitPrefab(UnitType type);
    /// The sleeping original, to show it without building it. None, after an error in the log, for a kind
    /// without one.
    const Object* GetTrapPrefab(TrapType type) const;

    /// Awake, and there when it wakes up. None when the kind has no template.
    Trap* GetTrap(TrapType type, Vec2 position = {});
    Unit* GetUnit(UnitType type, Vec2 position = {});
    /// Puts it to sleep. Returning it twice is ignored.
    void RecycleTrap(TrapType type, Trap& trap);
    void RecycleUnit(UnitType type, Unit& unit);

private:
    struct Kind {
        std::vector<Ref<Component>> sleeping;
        bool hasTemplate = false;
    };

    std::array<Kind, TrapTypeCount + 2> traps;
    std::array<Kind, UnitTypeCount + 1> units;
    bool isInit = false;
};
