#pragma once

#include <algorithm>

#include "engine/base/OrderedMap.h"

/// Counters in a map.
namespace DictionaryExt {

template <class Key>
void DicValueAutoIncrement(OrderedMap<Key, int>& counts, const Key& key) {
    ++counts[key];
}

/// Never below 0; a key that is missing stays so.
template <class Key>
void DicValueAutoReduce(OrderedMap<Key, int>& counts, const Key& key) {
    if (int* count = counts.Find(key)) *count = std::max(*count - 1, 0);
}

}  // namespace DictionaryExt
