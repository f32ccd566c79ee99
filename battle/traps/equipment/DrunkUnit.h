#pragma once

#include "battle/traps/equipment/UnitAffliction.h"

/// Makes a unit stagger: it is stunned again and again for the rest of its life.
class DrunkUnit final : public UnitAffliction {
public:
    /// Stuns the unit at once, also when it staggers already. It walks for `soberSeconds` between two stuns.
    static void Afflict(Unit& unit, float soberSeconds);

    void OnFrame() override;

private:
    float interval = 0.0f;  // seconds from one stun to the next
    float timer = 0.0f;
};
