#pragma once

/// What anger gives to the units of a wave.
enum class RageStatuType {
    zero,
    solid,  // no barricade crushes it
    phase,  // walks through others
    health,
    speed,
    weight,
    healthRecover,
    demage,
    collDown,
    demageResist,
    count
};
