#pragma once

/// What anger gives to the units of a wave.
enum class RageStatuType {
    zero,
    solid,  // barricades can't crush it
    phase,  // walks through other units
    health,
    speed,
    weight,
    healthRecover,
    demage,
    collDown,
    demageResist,
    count
};
