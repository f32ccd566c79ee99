#pragma once

#include "battle/BattleAnalytic.h"
#include "battle/map/field/DynamicObstacleManager.h"
#include "battle/units/Crowd.h"

/// What belongs to one battle alone. The battle root makes it and takes it along when it goes, so the next
/// battle begins like the first. Tests make one of their own.
class BattleContext {
public:
    BattleContext();
    ~BattleContext();
    BattleContext(const BattleContext&) = delete;

    /// The battle that runs; there must be one.
    static BattleContext& Current();
    static BattleContext* FindCurrent() { return current; }

    /// For everything that can be hit; the first is 1.
    int NextUniqueId() { return ++lastUniqueId; }
    /// For units and traps in reports of achievements.
    int NextEntityId() { return nextEntityId++; }

    DynamicObstacleManager obstacles;
    BattleAnalytic analytic;
    Crowd crowd;
    int splittingUnits = 0;  // dead, but their young are still to come: the battle isn't won yet

private:
    static BattleContext* current;
    BattleContext* previous;
    int lastUniqueId = 0;
    static inline int nextEntityId =
        0;  // never twice, since what achievements have counted may outlast a battle
};
