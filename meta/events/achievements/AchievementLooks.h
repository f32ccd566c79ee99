/*
 * Pairs each group of achievements with its title and pictures, in one constant table shared by
 * the files that include it.
 */
#pragma once

#include <array>
#include <string_view>

#include "meta/events/achievements/AchievementBook.h"

/// The title and the pictures of a group of achievements.
struct AchievementLook {
    // The group is stored in the entry, so a reader can search by it instead of relying on the
    // order.
    achievementType type;
    // The views own no text; here they point at literals, which last as long as the program.
    std::string_view title;
    std::string_view cloth;
    std::string_view icon;
};

inline constexpr auto AchievementLooks = std::to_array<AchievementLook>({
    {achievementType::Role, "Achievement_Role", "interface/kit/feat_role", "interface/icons/helmet"},
    {achievementType::Trap, "Achievement_Trap", "interface/kit/feat_trap", "traps/Harpoon_1"},
    {achievementType::Equip, "Achievement_Equip", "interface/kit/feat_equip", "treasure/reward/equipment"},
    {achievementType::PowerBoost, "Achievement_PowerBoost", "interface/kit/feat_power",
     "interface/icons/swords"},
    {achievementType::MainLine, "Achievement_MainLine", "interface/kit/feat_main", "interface/icons/world"},
    {achievementType::Challenge, "Achievement_Challenge", "interface/kit/feat_challenge",
     "treasure/reward/challenge_coin"},
    {achievementType::Trial, "Achievement_Trial", "interface/kit/feat_trial", "interface/icons/mine"},
    {achievementType::Special, "Achievement_Special", "interface/kit/feat_special", "interface/icons/gift"},
});
// A group added before Count fails to build until it has an entry. Only the number is compared, so
// a group entered twice in place of another would pass.
static_assert(AchievementLooks.size() == static_cast<std::size_t>(achievementType::Count));
