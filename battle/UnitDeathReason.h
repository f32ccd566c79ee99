#pragma once

#include <cstdint>

/// What ended a unit, or a barricade, tile or box. Rewards, achievements and missions tell them apart.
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
    Count  // it left the grid
};
