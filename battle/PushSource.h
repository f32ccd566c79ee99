#pragma once

#include "battle/TrapEntityIDAndAttackTime.h"

/// What pushed a unit. The numbers are part of the save; from 100 to 199 they are traps.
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

/// Which attack of which trap a push belongs to.
using TrapPushData = TrapEntityIDAndAttackTime;
