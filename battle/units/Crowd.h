#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "battle/IHittable.h"

class Unit;

/// What units know of their surroundings: where the others walk, and what there is to attack. Sorted once a
/// frame for all, because each of them asks in every frame.
class Crowd {
public:
    /// An enemy that others must not walk into.
    struct Walker {
        const Unit* unit;
        Vec2 position;
        float radius;
    };
    struct Target {
        HittableRef hittable;
        bool isBarricade;  // bosses never pass one by
    };

    void Enter(Unit& unit) { units.push_back(&unit); }
    void Leave(Unit& unit) { std::erase(units, &unit); }
    /// Returns the units of all camps, the dying too.
    const std::vector<Unit*>& Units() const { return units; }
    int Count() const { return static_cast<int>(units.size()); }
    /// Must be called for barricades, lures and whatever else units may attack, when they are built; else no
    /// unit finds them. They are removed by themselves.
    void AddTarget(IHittable& target, bool isBarricade = false) { targets.push_back({&target, isBarricade}); }
    /// Does the same for those that are a target only for a time.
    void SetTarget(IHittable& target, bool isTarget) {
        if (isTarget) return AddTarget(target);
        std::erase_if(targets, [&](const Target& listed) { return listed.hittable.Get() == &target; });
    }

    /// Returns the others that reach into the circle; valid until the next call.
    std::span<const Walker* const> Touching(const Unit& asker, Vec2 center, float radius);
    const std::vector<Target>& Targets() {
        Refresh();
        return targets;
    }

private:
    static constexpr float CellSize = 0.6f;
    static constexpr int Side = 32;  // cells; beyond them the grid repeats, which costs a few needless looks

    static int CellOf(float place) { return static_cast<int>(std::floor(place / CellSize)); }
    static std::size_t PlaceOf(int row, int col) {
        return static_cast<std::size_t>((row & (Side - 1)) * Side + (col & (Side - 1)));
    }
    void Refresh();

    std::vector<Unit*> units;
    std::vector<Walker> walkers;  // sorted by cell
    std::vector<Walker> unsorted;
    std::vector<const Walker*> touching;  // has room for all
    std::vector<std::uint32_t> begins = std::vector<std::uint32_t>(Side * Side + 1);
    std::vector<Target> targets;
    float largestRadius = 0.0f;
    std::int64_t frame = -1;
};
