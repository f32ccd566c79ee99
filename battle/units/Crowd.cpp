#include "battle/units/Crowd.h"

#include <algorithm>

#include "battle/units/Unit.h"
#include "engine/physics/CircleCollider.h"
#include "engine/time/FrameTime.h"

void Crowd::Refresh() {
    if (frame == Time().frame) return;
    frame = Time().frame;
    std::erase_if(targets, [](const Target& target) { return !target.hittable; });

    // By cell, in two rounds: count, then place.
    unsorted.clear();
    largestRadius = 0.0f;
    std::ranges::fill(begins, 0);
    for (const Unit* unit : units) {
        if (unit->IgnoreAvoid() || unit->isPassedThrough || unit->GetObject().Layer() != ObjectLayer::Enemy ||
            !unit->m_Collider->IsEnabled())
            continue;
        const Walker walker{unit, unit->GetObject().LocalPosition(), unit->BeAttackDisance()};
        unsorted.push_back(walker);
        largestRadius = std::max(largestRadius, walker.radius);
        ++begins[PlaceOf(CellOf(walker.position.y), CellOf(walker.position.x))];
    }
    std::uint32_t end = 0;
    for (std::uint32_t& begin : begins)
        begin = end += begin;
    walkers.resize(unsorted.size());
    for (const Walker& walker : unsorted)
        walkers[--begins[PlaceOf(CellOf(walker.position.y), CellOf(walker.position.x))]] = walker;
}
