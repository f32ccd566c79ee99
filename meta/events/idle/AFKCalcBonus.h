#pragma once

/// What the player earns while away.
class AFKCalcBonus final {
public:
    static void Launch();
};
