#pragma once

#include <string_view>

/// The names of all effects.
namespace EffectDefine {

using Name = std::string_view;

inline constexpr Name EF_BROKEN = "broken";
inline constexpr Name EF_BUILD = "build";
inline constexpr Name EF_DIE = "Die";
inline constexpr Name EF_BLOODSTONE = "BloodStone";
inline constexpr Name EF_HIT_PHYSICAL = "hit_physical";
inline constexpr Name EF_IGNITE = "ignite";
inline constexpr Name EF_UP_BLOOD = "up_blood";
inline constexpr Name EF_EXPLODE = "explode";
inline constexpr Name EF_SPRAY = "spray";
inline constexpr Name EF_MUCUS = "mucus";
inline constexpr Name EF_ICE = "ice";
inline constexpr Name EF_DIE_FIRE_1 = "Die_fire_1";
inline constexpr Name EF_INJURED = "injured";
inline constexpr Name EF_TOXIC_FUME = "toxic_fume";
inline constexpr Name EF_DIE_LIGHTNING_1 = "Die_lightning_1";
inline constexpr Name EF_PRISON = "prison";
inline constexpr Name EF_EASY_HURT = "easy_hurt";
inline constexpr Name EF_SILENT = "silent ";  // the blank is part of the name
inline constexpr Name EF_BLEED = "bleed";
inline constexpr Name EF_STUN = "stun";
inline constexpr Name EF_ELECTRIC_SHOCK = "electric_shock";
inline constexpr Name EF_STATIC_ELECTRIC = "static_electric";
inline constexpr Name EF_SLOW = "slow";
inline constexpr Name EF_SHOCK = "shock";
inline constexpr Name EF_REBUILD = "rebuild";
inline constexpr Name EF_ELECTRIC_CARRY = "electric_carry";
inline constexpr Name EF_EXPLODE_ICE = "explode_ice";
inline constexpr Name EF_EXPLODE_BIG = "explode_big";
inline constexpr Name EF_MUCUS2 = "mucus2";
inline constexpr Name EF_HUD_BLOODSTONE = "hud_bloodStone";
inline constexpr Name EF_HUD_GOLD = "hud_gold";
inline constexpr Name EF_UNIT_2030_SKILL = "Unit_2030_skill";
inline constexpr Name EF_COMPOUNDEXPLODE = "compoundExplode";
inline constexpr Name EF_EXPLODE_ROCKET = "explode_rocket";
inline constexpr Name EF_EXPLODE_ROCKET_SMALL = "explode_rocket_small";
inline constexpr Name EF_EXPLODE_ROCKET_SMOG = "explode_rocket_smog";
inline constexpr Name EF_GOLD_WATER = "Gold_water";
inline constexpr Name EF_DIE_WATER = "Die_water";
inline constexpr Name EF_DRUMMER_BUFF_UNIT = "Drummer_buff_unit";
inline constexpr Name EF_DRUMMER_BUFF = "Drummer_buff";
inline constexpr Name EF_HEX_BUILD = "hex_build";
inline constexpr Name EF_DIE_SLIME = "Die_slime";
inline constexpr Name EF_UAV_HIT = "uav_hit";
inline constexpr Name EF_GAMEROLESKILLS_1163 = "GameRoleSkills_1163";
inline constexpr Name EF_DECORATION_9108_DIE = "Decoration_9108_die";
inline constexpr Name EF_DECORATION_9109_DIE = "Decoration_9109_die";
inline constexpr Name EF_FLY_GOLD = "fly_gold";
inline constexpr Name EF_FLY_CARD = "fly_card";
inline constexpr Name EF_5025_EFFECT = "5025_effect";
inline constexpr Name EF_SPIDER_BUFF = "spider_buff";
inline constexpr Name EF_FLY_BLOODSTONE = "fly_bloodStone";
inline constexpr Name EF_FEAR = "Fear";
inline constexpr Name EF_GAMEROLESKILLS_1162 = "GameRoleSkills_1162";
inline constexpr Name EF_GAMEROLESKILLS_1164 = "GameRoleSkills_1164";
inline constexpr Name EF_BEBEWITCHED = "BeBewitched";
inline constexpr Name EF_GAMEROLESKILLS_1182_2 = "GameRoleSkills_1182_2";
inline constexpr Name EF_PORTALPLAYERRECOVER = "PortalPlayerRecover";
inline constexpr Name EF_GAMEROLESKILLS_1182 = "GameRoleSkills_1182";
inline constexpr Name EF_GAMEROLESKILLS_1181 = "GameRoleSkills_1181";
inline constexpr Name EF_GAMEROLESKILLS_1184 = "GameRoleSkills_1184";
inline constexpr Name EF_TRAP_6205_1 = "trap_6205_1";
inline constexpr Name EF_TRAP_6207_1 = "trap_6207_1";
inline constexpr Name EF_TRAP_6208_1 = "trap_6208_1";
inline constexpr Name EF_TRAP_5026_1 = "trap_5026_1";
inline constexpr Name EF_TRAP_5027_ATTACK = "trap_5027_attack";
inline constexpr Name EF_TRIALSCAN_5028 = "trialScan_5028";
inline constexpr Name EF_GAMEROLESKILLS_1202 = "GameRoleSkills_1202";
inline constexpr Name EF_GAMEROLESKILLS_1204 = "GameRoleSkills_1204";
inline constexpr Name EF_TRAP_5028_LASER = "Trap_5028_Laser";
inline constexpr Name EF_GAMEROLESKILLS_1224 = "GameRoleSkills_1224";
inline constexpr Name EF_GAMEROLESKILLS_1202_YUN = "GameRoleSkills_1202_yun";
inline constexpr Name EF_GAMEROLESKILLS_1242 = "GameRoleSkills_1242";
inline constexpr Name EF_GAMEROLESKILLS_1241 = "GameRoleSkills_1241";
inline constexpr Name EF_TRAP_5029_1 = "Trap_5029_1";
inline constexpr Name EF_TRAP_5029_1_A = "Trap_5029_1_a";
inline constexpr Name EF_TIMERBOMB = "TimerBomb";
inline constexpr Name EF_TARBUBBLE = "TarBubble";
inline constexpr Name EF_GHOSTPOSSESSION = "GhostPossession";
inline constexpr Name EF_E_BLOOD = "e_blood";
inline constexpr Name EF_E_BLOOD_1 = "e_blood_1";
inline constexpr Name EF_GHOSTSWALLOW = "GhostSwallow";
inline constexpr Name EF_DEMONREVIVE = "DemonRevive";
inline constexpr Name EF_LIGHTNINGEXPLODE = "LightningExplode";
inline constexpr Name EF_SUMMON = "summon";
inline constexpr Name EF_SHIELD_BREAK = "shield_break";
inline constexpr Name EF_JAMMING = "jamming";
inline constexpr Name EF_YETI_ROAR = "yeti_roar";
inline constexpr Name EF_SANDSTORM = "sandstorm";
inline constexpr Name EF_DIGGING = "digging";
inline constexpr Name EF_HEX_HIT = "hex_hit";
inline constexpr Name EF_TELEPORT = "teleport";
inline constexpr Name EF_CAROL_LAST_CHORD = "carol_last_chord";
inline constexpr Name EF_FROST_NOVA = "frost_nova";
inline constexpr Name EF_WHEEL_CRASH = "wheel_crash";
inline constexpr Name EF_IMP_SUMMON = "imp_summon";
inline constexpr Name EF_PORTAL_GULP = "portal_gulp";

}  // namespace EffectDefine
