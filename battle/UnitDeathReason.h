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
ENUM_NAMES(UnitDeathReason, none, Damage, Fall, EnterPortal, CrushedByBarricade, SpawnerRemoved, Burn,
           Electric, StuckInWall, Hex, ImpaledOnSpikedWall, CrushedByMovingWall, Skill, DieNoGoldBonus,
           FallToBlackHole, Boulder, HookRopeTear, MineCraft, Explode, DieMapRemove, Count);
