#pragma once

#include "battle/traps/equipment/UnitAffliction.h"

/// A ghost that eats a share of a unit's full health: at once, and then in each second. Several ghosts may
/// haunt one unit.
class GhostPossession final : public UnitAffliction {
public:
    static void Afflict(Unit& unit, int seconds, float share);

    void OnFrame() override;

private:
    void Launch();

    int duration = 0;  // seconds to go
    float value = 0.0f;
    float timer = 0.0f;
};
