/*
 * Picks the next victim of a chain and remembers it by its unit id. `FindNext` filters the units
 * in a box, keeps the closest so far and records its choice, so callers needn't call `Add` for it.
 * The ids stay until `Clear`, which has to come before a new chain.
 */
#include "battle/traps/shared/ChainTargets.h"

#include <algorithm>

#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"

ChainTargets::Found ChainTargets::FindNext(Vec2 position, Vec2 size, TrapUsableRange reach, int currentId,
                                           bool mayRepeat) {
    constexpr float NearEnough = 1.8f;
    Unit* nearest = nullptr;
    float nearestDistance = 0.0f;
    int candidates = 0;
    for (const PhysicsHit& hit : Physics::OverlapBox(position, size, 0.0f, ActorDefine::TRAP_ATK_LAYER)) {
        IHittable* const hittable = FindHittable(*hit.collider);
        Unit* const unit = hittable ? hittable->AsUnit() : nullptr;
        // `mayRepeat` lifts the ban on recorded units, but the current one stays excluded.
        if (!unit || !IsFoe(*unit, reach) || unit->uniqueId == currentId || (!mayRepeat && Has(*unit)))
            continue;
        const float distance = Distance(position, unit->stateSystem->Position());
        if (!nearest || distance <= nearestDistance) {
            nearest = unit;
            nearestDistance = distance;
        }
        // Two candidates settle `isAlone`, so the search may then stop at one that is near enough.
        // With units at 1.5 and then 1.0, the second is chosen and a third isn't looked at.
        if (++candidates > 1 && distance <= NearEnough) break;
    }
    if (nearest) Add(*nearest);
    return {nearest, candidates == 1};
}

void ChainTargets::Add(const Unit& unit) {
    if (!Has(unit)) ids.push_back(unit.uniqueId);
}

bool ChainTargets::Has(const Unit& unit) const {
    return std::ranges::find(ids, unit.uniqueId) != ids.end();
}
