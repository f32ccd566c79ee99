#pragma once

#include "battle/traps/equipment/UnitAffliction.h"

/// A bomb that ticks on a unit and explodes once: when its time is up, or when the unit dies before. It
/// outlasts the trap that has left it.
class TimerBomb final : public UnitAffliction {
public:
    /// When it explodes, everything hostile within a tile takes `damage`, and that share of its own full
    /// health.
    static void Afflict(Unit& unit, float damage, float healthShare);

    void OnFrame() override;

private:
    void Explode(Unit& carrier);

    float timer = 1.5f;  // seconds to go
    float damage = 0.0f;
    float healthShare = 0.0f;
};
