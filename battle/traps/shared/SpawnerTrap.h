#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Recycled.h"

class Minion;
struct UnitSheet;

/// Keeps a troop of the player's own at its generation point. It looks for no enemies: it summons whenever
/// one is missing, also before the battle has begun.
class SpawnerTrap : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    void Recycle() override;
    const RecycledVector<Ref<Minion>>& Troop() const { return troop; }

    int maxCount = 1;  // alive at once

protected:
    void IdleStateHandle() override;
    void AttackTrigger() override;

    /// Prepares a unit of `genUnitType`, fresh from the pool, to serve near that place.
    virtual void InitMinion(Minion& minion, const UnitSheet& sheet, Vec2 place) = 0;
    virtual void OnMinionLost(Minion&) {}
    /// Kills the whole troop for good.
    virtual void RecycleAllUnit();
    /// Adds shares to the health and the attack of the whole troop, also of those to come, and heals all
    /// fully.
    void Strengthen(float health, float attackShare);

    UnitType genUnitType{};
    float hpMultiplier = 0.0f;
    float atkMultiplier = 0.0f;

private:
    bool IsShort() const { return std::ssize(troop) < maxCount; }
    void OnUnitDie(Unit& unit);

    RecycledVector<Ref<Minion>> troop;
};
