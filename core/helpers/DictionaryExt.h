#pragma once

#include <algorithm>

#include "engine/base/OrderedMap.h"

/// Helpers for maps whose values are counters.
namespace DictionaryExt {

template <class Key>
void DicValueAutoIncrement(OrderedMap<Key, int>& counts, const Key& key) {
    ++counts[key];
}

/// Lowers a counter, but not below 0. A missing key isn't added.
template <class Key>
void DicValueAutoReduce(OrderedMap<Key, int>& counts, const Key& key) {
    if (int* count = counts.Find(key)) *count = std::max(*count - 1, 0);
}

}  // namespace DictionaryExt
