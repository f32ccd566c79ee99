#pragma once

#include <vector>

#include "meta/heroes/merge/EquipMerge.h"

/// The list of the merge window: items, and every merge stone as an entry of its own. There may be millions
/// of equal stones, so the list keeps them as ranges.
class BackpackList {
public:
    void Add(const EquipItem& item) { Add({item}, 1); }
    void AddStones(int stoneKey, int stones) { Add({nullptr, stoneKey}, stones); }
    int Count() const { return count; }
    Backpack At(int index) const;

private:
    struct Range {
        int begin = 0;
        Backpack first;
    };
    void Add(const Backpack& first, int length);

    std::vector<Range> ranges;
    int count = 0;
};
