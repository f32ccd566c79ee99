#pragma once

#include <cstdint>

/// A seedable source of random numbers with the same sequence on every platform. A preview, or anything else
/// that must not change how a battle goes, has a source of its own.
class Random {
public:
    explicit Random(std::uint64_t seed = 1) { Seed(seed); }
    void Seed(std::uint64_t seed);

    std::uint64_t Next();
    /// Returns a number from 0 up to, not including, 1.
    float Value();
    /// Returns a whole number from `low` up to, not including, `high`; `low` when there is nothing between.
    int Range(int low, int high);
    float Range(float low, float high);

private:
    std::uint64_t state[4];
};

/// The source that the rules of the game share. It begins differently each time; with the same seed, a battle
/// runs the same again.
Random& GameRandom();
