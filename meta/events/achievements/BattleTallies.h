#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <optional>

#include "engine/base/OrderedMap.h"

/// What has added up lately under pairs of numbers, such as a trap and its attack. The oldest pair gives way
/// to a new one, so that a battle allocates nothing: whatever an attack does, it has long done by then.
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

/// What achievements count within one battle, and the best of each.
struct BattleTallies {
    // By the trap's entity and attack
    RecentTallies<int> kills, pushKills, stunned, frozen;
    RecentTallies<std::optional<float>> pullSeconds;  // by the entities of trap and unit
    RecentTallies<unsigned> tiers;                    // a bit for each that the trap has learnt

    OrderedMap<int, int> mostKills, mostPushKills;  // of one attack, by the trap's row
    int mostStunned = 0;
    int mostFrozen = 0;
    int mostTiers = 0;
    float longestPull = 0.0f;
    int burnSpreadCount = 0;
};
