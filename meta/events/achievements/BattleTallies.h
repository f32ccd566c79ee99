#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <optional>

#include "engine/base/OrderedMap.h"

/// Counts events under pairs of numbers, such as a trap and its attack. So that a battle allocates nothing,
/// there is room for a fixed number of pairs. A new pair replaces the oldest one, whose attack has ended long
/// ago.
template <class Value>
class RecentTallies {
public:
    Value& operator()(int first, int second) {
        for (std::size_t age = 1; age <= std::min(used, entries.size()); ++age) {
            Entry& entry = entries[(used - age) % entries.size()];
            if (entry.first == first && entry.second == second) return entry.value;
        }
        return (entries[used++ % entries.size()] = Entry{first, second, Value{}}).value;
    }

private:
    struct Entry {
        int first = 0;
        int second = 0;
        Value value{};
    };
    std::array<Entry, 256> entries;
    std::size_t used = 0;
};

/// What achievements count within one battle, and the best of each count.
struct BattleTallies {
    // By the trap's entity and the number of its attack
    RecentTallies<int> kills, pushKills, stunned, frozen;
    RecentTallies<std::optional<float>> pullSeconds;  // by the entities of the trap and the unit
    RecentTallies<unsigned> tiers;                    // one bit for each tier that the trap has learnt

    OrderedMap<int, int> mostKills, mostPushKills;  // the most in one attack, by the trap's row
    int mostStunned = 0;
    int mostFrozen = 0;
    int mostTiers = 0;
    float longestPull = 0.0f;
    int burnSpreadCount = 0;
};
