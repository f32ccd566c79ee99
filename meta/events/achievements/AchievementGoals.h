#pragma once

struct Achievement;
struct BattleTallies;

/// What each achievement asks for, measured on the save and on the battle.
namespace AchievementGoals {

struct Standing {
    float value = 0.0f;
    bool isReached = false;
};
/// Measures an achievement against the target of one layer. It is never reached when only the code that
/// reports the achievement can judge it.
Standing Measure(const Achievement& row, float target, const BattleTallies& battle);
/// Whether the achievement judges what the player has taken into a battle. It is then checked only at the
/// battle's end.
bool IsAboutLoadout(const Achievement& row);

}  // namespace AchievementGoals
