/*
 * Gathers the keys by which projectiles are borrowed from `ProjectileManager`. Each value is
 * looked up as a registered address first and as a template name after that, so it must match one
 * of them letter for letter. The spelling of the constants themselves has no effect on the lookup.
 */
#pragma once

#include <string_view>

/// The names of all projectiles. The bombs of heroes go by the names of their skills.
namespace ProjectileDefine {

using Name = std::string_view;

inline constexpr Name PROJECTILE_DART = "Projectile_Dart";
inline constexpr Name PROJECTILE_LIGHTNING = "Projectile_Lightning";
inline constexpr Name PROJECTILE_TOXIC_FOG = "Projectile_Toxic_Fog";
inline constexpr Name PROJECTILE_BOLT = "Projectile_Bolt";
inline constexpr Name PROJECTILE_HARPOON = "Projectile_Harpoon";
inline constexpr Name PROJECTILE_BOLA = "Projectile_Bola";
inline constexpr Name PROJECTILE_5013_CHAKRAM = "Projectile_5013_Chakram";
inline constexpr Name PROJECTILE_5015_SPRING = "Projectile_5015_Spring";
inline constexpr Name PROJECTILE_5018_ROCKET = "Projectile_5018_Rocket";
// The endings of this name and the next are in lower case, unlike the constants; changing the case
// would break the lookup.
inline constexpr Name PROJECTILE_5018_ROCKET_SMALL = "Projectile_5018_Rocket_small";
inline constexpr Name PROJECTILE_5018_ROCKET_MINE = "Projectile_5018_Rocket_mine";
// Also the name of a component class in `UnitShot.h`, as is `Projectile_MagicRobot` below.
inline constexpr Name PROJECTILE_MARKSMAN = "Projectile_Marksman";
inline constexpr Name DECORATION_BRIDE = "Decoration_Bride";
inline constexpr Name PROJECTILE_5017_HEX = "Projectile_5017_Hex";
inline constexpr Name PROJECTILE_UAV = "Projectile_UAV";
inline constexpr Name PROJECTILE_BOULDER = "Projectile_Boulder";
inline constexpr Name PROJECTILE_BOULDERSNOW = "Projectile_BoulderSnow";
inline constexpr Name Projectile_5019_Spin = "Projectile_5019_Spin";
inline constexpr Name PROJECTILE_MAGIC_ROBOT = "Projectile_MagicRobot";
inline constexpr Name Projectile_5023_Spider = "Projectile_5023_Spider";
inline constexpr Name Projectile_5024_Barrel = "Projectile_5024_Barrel";
inline constexpr Name Projectile_5026_JokerBomb = "Projectile_5026_JokerBomb";
inline constexpr Name PROJECTILE_GRIND = "Projectile_Grind";
// Has no prefix, and equals the class name of the burning tile.
inline constexpr Name FLAMEBLOCK = "FlameBlock";
inline constexpr Name Projectile_5028_Laser = "Projectile_5028_Laser";

}  // namespace ProjectileDefine
