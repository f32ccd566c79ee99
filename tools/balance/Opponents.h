#pragma once

#include <array>
#include <limits>
#include <span>
#include <vector>

#include "data/GameTypes.h"

struct Levels;
struct WaveData;

/// How much of each kind of damage gets through to the enemies of a battle. A player sees in the previews who
/// will come, and reads in the handbook what they resist.
class Opponents {
public:
    /// Nobody in particular: all damage gets through.
    Opponents() { shares.fill(1.0f); }
    explicit Opponents(std::span<const WaveData> waves);
    static Opponents In(const Levels& level);

    float ShareOf(AttackType type) const { return shares.at(static_cast<std::size_t>(type)); }
    /// Returns the health of an average enemy before the level's difficulty.
    float MeanHealth() const { return meanHealth; }
    /// Returns the health that a blow finds on average at that difficulty: those who have much take more
    /// blows.
    float HealthStruck(float difficulty) const;
    /// Returns which share of their health belongs to kinds that aren't heavier, before the difficulty.
    float ShareUpTo(float mass) const;

private:
    struct Kind {
        float mass;
        float health;  // of all of them
    };

    std::array<float, 5> shares = {};
    float meanHealth = 100.0f;
    float healthStruck = std::numeric_limits<float>::infinity();
    std::vector<Kind> kinds;
};
