#include "meta/heroes/merge/BackpackList.h"

#include <algorithm>
#include <cstdint>
#include <iterator>

#include "engine/base/Numbers.h"

void BackpackList::Add(const Backpack& first, int length) {
    ranges.push_back({count, first});
    count = Saturate32(std::int64_t{count} + length);
}

Backpack BackpackList::At(int index) const {
    const Range& range = *std::prev(std::ranges::upper_bound(ranges, index, {}, &Range::begin));
    return {range.first.item, range.first.stoneKey, index - range.begin};
}
