#pragma once

#include <cstdint>

#include "engine/base/EnumNames.h"

/// What killed a unit, or destroyed a barricade, tile or box. Rewards, achievements and missions tell the
/// reasons apart.
enum class UnitDeathReason : std::int32_t {
    none,
    Damage,
    Fall,
    EnterPortal,
    CrushedByBarricade,
    SpawnerRemoved,
    Burn,
    Electric,
    StuckInWall,
    Hex,
    ImpaledOnSpikedWall,
    CrushedByMovingWall,
    Skill,
    DieNoGoldBonus,
    FallToBlackHole,
    Boulder,
    HookRopeTear,
    MineCraft,
    Explode,
    DieMapRemove,
    Count  // any other reason, such as leaving the grid
};
template <>
inline constexpr auto EnumNames<UnitDeathReason> = std::to_array<EnumName<UnitDeathReason>>({
    {UnitDeathReason::none, "none"},
    {UnitDeathReason::Damage, "Damage"},
    {UnitDeathReason::Fall, "Fall"},
    {UnitDeathReason::EnterPortal, "EnterPortal"},
    {UnitDeathReason::CrushedByBarricade, "CrushedByBarricade"},
    {UnitDeathReason::SpawnerRemoved, "SpawnerRemoved"},
    {UnitDeathReason::Burn, "Burn"},
    {UnitDeathReason::Electric, "Electric"},
    {UnitDeathReason::StuckInWall, "StuckInWall"},
    {UnitDeathReason::Hex, "Hex"},
    {UnitDeathReason::ImpaledOnSpikedWall, "ImpaledOnSpikedWall"},
    {UnitDeathReason::CrushedByMovingWall, "CrushedByMovingWall"},
    {UnitDeathReason::Skill, "Skill"},
    {UnitDeathReason::DieNoGoldBonus, "DieNoGoldBonus"},
    {UnitDeathReason::FallToBlackHole, "FallToBlackHole"},
    {UnitDeathReason::Boulder, "Boulder"},
    {UnitDeathReason::HookRopeTear, "HookRopeTear"},
    {UnitDeathReason::MineCraft, "MineCraft"},
    {UnitDeathReason::Explode, "Explode"},
    {UnitDeathReason::DieMapRemove, "DieMapRemove"},
    {UnitDeathReason::Count, "Count"},
});
