#pragma once

#include "battle/BattleAnalytic.h"
#include "battle/map/controller/Stalemate.h"
#include "battle/map/field/DynamicObstacleManager.h"
#include "battle/units/Crowd.h"

/// Holds what belongs to one battle alone. The battle's root object creates it and deletes it at the end, so
/// that the next battle begins like the first. Tests create one of their own.
class BattleContext {
public:
    BattleContext();
    ~BattleContext();
    BattleContext(const BattleContext&) = delete;

    /// Returns the running battle. May only be called while there is one.
    static BattleContext& Current();
    static BattleContext* FindCurrent() { return current; }

    /// Returns a new id for something that can be hit; the first is 1.
    int NextUniqueId() { return ++lastUniqueId; }
    /// Returns a new id for a unit or trap, by which the achievements tell them apart.
    int NextEntityId() { return nextEntityId++; }

    DynamicObstacleManager obstacles;
    BattleAnalytic analytic;
    Crowd crowd;
    int splittingUnits = 0;  // dead slimes whose young still come: not won yet
    Stalemate stalemate;

private:
    static BattleContext* current;
    BattleContext* previous;
    int lastUniqueId = 0;
    // Goes on through all battles, because the achievements may still count ids of earlier ones.
    static inline int nextEntityId = 0;
};
