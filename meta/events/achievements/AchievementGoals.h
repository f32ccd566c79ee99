#pragma once

struct Achievement;
struct BattleTallies;

/// What each achievement asks for, measured on the save and on the battle.
namespace AchievementGoals {

struct Standing {
    float value = 0.0f;
    bool isReached = false;
};
/// Against one layer's target. Nothing for those that only their reporter can judge.
Standing Measure(const Achievement& row, float target, const BattleTallies& battle);
/// Judges what the player has taken into a battle, and so only at a battle's end.
bool IsAboutLoadout(const Achievement& row);

}  // namespace AchievementGoals
