#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "engine/base/Math.h"

class Unit;

/// Notices that a battle gets nowhere, because the last enemies neither arrive nor fall: they hang in endless
/// webs, are dragged about where no trap hurts them, or are held in one place and lose hardly more health
/// than they win back. Only a boss is given time to break free. All times are in seconds of the game.
class Stalemate {
public:
    /// Called whenever an enemy loses health.
    void OnWound(float now) { lastWound = now; }
    /// Begins anew: enemies still come.
    void Reset(float now);
    /// Called in each frame with the last enemies. `doesClockEndIt`: the mode has a time limit, so only those
    /// who are caught keep the player waiting.
    void Watch(const std::vector<Unit*>& enemies, float now, bool doesClockEndIt);
    /// Tells whether the enemies that were just watched would go on for ever.
    bool IsReached(float now) const;

private:
    float lastArrival = 0.0f;  // until then enemies came into the battle
    float lastWound = 0.0f;
    float lastStep = 0.0f;  // when they last came nearer to the portal, or fought
    std::int64_t leastWay = std::numeric_limits<std::int64_t>::max();  // how near: the ways of all, added
    bool areCaught = false;

    // Since when they have kept to their places, and what health they had then. No places: they don't.
    std::vector<Vec2> places;
    float heldSince = 0.0f;
    float heldHealth = 0.0f;
};
