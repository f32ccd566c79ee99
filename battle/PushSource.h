#pragma once

#include "battle/TrapEntityIDAndAttackTime.h"
#include "engine/base/EnumNames.h"

/// What pushed a unit. The numbers are part of the save; those from 100 to 199 are traps.
enum class PushSource {
    None = -1,
    Skill_DecoyBomb = 0,
    Skill_DelayBomb,
    Skill_FrozenBomb,
    Skill_ChristmasExpress,
    Skill_ChristmasSleigh,
    Trap_Wind = 100,
    Trap_Spring,
    Trap_Blackhole,
    Trap_Rocket,
    Trap_Spin,
    Trap_Axe,
    Trap_Joker,
    Trap_Bola,
    Trap_Bolt,
    Trap_Dart,
    Trap_Inferno,
    Trap_Push,
    Trap_ShockWave,
    Trap_Furnace,
    Unit_Ram = 200,
    Neutral_MineCart = 300,
    Projectile_Barrel = 400
};
ENUM_NAMES(PushSource, None, Skill_DecoyBomb, Skill_DelayBomb, Skill_FrozenBomb, Skill_ChristmasExpress,
           Skill_ChristmasSleigh, Trap_Wind, Trap_Spring, Trap_Blackhole, Trap_Rocket, Trap_Spin, Trap_Axe,
           Trap_Joker, Trap_Bola, Trap_Bolt, Trap_Dart, Trap_Inferno, Trap_Push, Trap_ShockWave, Trap_Furnace,
           Unit_Ram, Neutral_MineCart, Projectile_Barrel);

/// Which attack of which trap a push belongs to.
using TrapPushData = TrapEntityIDAndAttackTime;
