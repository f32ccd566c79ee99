#pragma once

#include <cstdint>

/// A seedable source of random numbers with the same sequence on every platform. Whatever previews something,
/// or must not disturb the battle, has one of its own.
class Random {
public:
    explicit Random(std::uint64_t seed = 1) { Seed(seed); }
    void Seed(std::uint64_t seed);

    std::uint64_t Next();
    /// From 0 up to, not including, 1.
    float Value();
    /// Whole numbers from `low` up to, not including, `high`; `low` when there is nothing between.
    int Range(int low, int high);
    float Range(float low, float high);

private:
    std::uint64_t state[4];
};

/// The one that the rules of the game share. Begins differently each time; seeded, it gives the same battle
/// again.
Random& GameRandom();
