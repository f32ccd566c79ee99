#pragma once

class Unit;

/// Lets the boss of the card dungeon lose its health by fifths: a hit stops at the next fifth, throws a blood
/// stone and leaves the boss untouchable for a moment. The fifth stone comes with the killing hit.
class CardModeRewardDetect {
public:
    static constexpr int Steps = 5;

    /// Watches the boss until its death.
    static void Bind(Unit& boss);

private:
    void OnUnitBeAttack(Unit& boss);

    int rewardProcess = 0;  // steps passed
};
