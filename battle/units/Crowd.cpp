#include "battle/units/Crowd.h"

#include <algorithm>

#include "battle/units/Unit.h"
#include "engine/physics/CircleCollider.h"
#include "engine/time/FrameTime.h"

std::span<const Crowd::Walker* const> Crowd::Touching(const Unit& asker, Vec2 center, float radius) {
    Refresh();
    const float farthest = radius + largestRadius;
    const int left = CellOf(center.x - farthest), right = CellOf(center.x + farthest);
    const int bottom = CellOf(center.y - farthest), top = CellOf(center.y + farthest);
    std::size_t count = 0;
    for (int row = bottom; row <= top; ++row) {
        for (int col = left; col <= right; ++col) {
            const std::size_t cell = PlaceOf(row, col);
            for (std::uint32_t i = begins[cell]; i < begins[cell + 1]; ++i) {
                const Walker& other = walkers[i];
                const float reach = radius + other.radius;
                // No branch here: in a crowd it would go either way by chance, which is slow.
                touching[count] = &other;
                count += (other.unit != &asker) & ((center - other.position).LengthSquared() < reach * reach);
            }
        }
    }
    return {touching.data(), count};
}

void Crowd::Refresh() {
    if (frame == Time().frame) return;
    frame = Time().frame;
    std::erase_if(targets, [](const Target& target) { return !target.hittable; });

    // Sorts the walkers by cell in two rounds: count, then place.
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
    touching.resize(unsorted.size());
    for (const Walker& walker : unsorted)
        walkers[--begins[PlaceOf(CellOf(walker.position.y), CellOf(walker.position.x))]] = walker;
}
