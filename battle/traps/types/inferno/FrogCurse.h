#pragma once

#include "battle/traps/equipment/UnitAffliction.h"

/// Turns a unit that burns to death into a frog, which explodes at its own death. However many traps curse a
/// unit, it leaves one frog.
class FrogCurse final : public UnitAffliction {
public:
    static void Afflict(Unit& unit, float explosionValue);

private:
    void OnBurnDie(Unit& burnt);

    float explosionValue = 0.0f;
};
