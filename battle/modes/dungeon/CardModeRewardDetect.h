#pragma once

class Unit;

/// Wears the boss of the card dungeon down by fifths: a hit stops at the next one, throws a blood stone and
/// leaves the boss untouchable for a moment. The fifth stone comes with the killing hit.
class CardModeRewardDetect {
public:
    static constexpr int Steps = 5;

    /// For this life of the boss.
    static void Bind(Unit& boss);

private:
    void OnUnitBeAttack(Unit& boss);

    int rewardProcess = 0;  // steps passed
};
