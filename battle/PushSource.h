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
template <>
inline constexpr auto EnumNames<PushSource> = std::to_array<EnumName<PushSource>>({
    {PushSource::None, "None"},
    {PushSource::Skill_DecoyBomb, "Skill_DecoyBomb"},
    {PushSource::Skill_DelayBomb, "Skill_DelayBomb"},
    {PushSource::Skill_FrozenBomb, "Skill_FrozenBomb"},
    {PushSource::Skill_ChristmasExpress, "Skill_ChristmasExpress"},
    {PushSource::Skill_ChristmasSleigh, "Skill_ChristmasSleigh"},
    {PushSource::Trap_Wind, "Trap_Wind"},
    {PushSource::Trap_Spring, "Trap_Spring"},
    {PushSource::Trap_Blackhole, "Trap_Blackhole"},
    {PushSource::Trap_Rocket, "Trap_Rocket"},
    {PushSource::Trap_Spin, "Trap_Spin"},
    {PushSource::Trap_Axe, "Trap_Axe"},
    {PushSource::Trap_Joker, "Trap_Joker"},
    {PushSource::Trap_Bola, "Trap_Bola"},
    {PushSource::Trap_Bolt, "Trap_Bolt"},
    {PushSource::Trap_Dart, "Trap_Dart"},
    {PushSource::Trap_Inferno, "Trap_Inferno"},
    {PushSource::Trap_Push, "Trap_Push"},
    {PushSource::Trap_ShockWave, "Trap_ShockWave"},
    {PushSource::Trap_Furnace, "Trap_Furnace"},
    {PushSource::Unit_Ram, "Unit_Ram"},
    {PushSource::Neutral_MineCart, "Neutral_MineCart"},
    {PushSource::Projectile_Barrel, "Projectile_Barrel"},
});

/// Which attack of which trap a push belongs to.
using TrapPushData = TrapEntityIDAndAttackTime;
