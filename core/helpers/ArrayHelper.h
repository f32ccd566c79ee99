#pragma once

#include <cstddef>
#include <utility>

namespace ArrayHelper {

/// Sorts a short list. `condition(a, b)` returns whether a must come after b; other elements keep their
/// order. Unlike the standard sorts, it accepts any condition, also one that is no strict order.
template <class List, class Condition>
void Sort(List& list, Condition condition) {
    for (std::size_t unsorted = list.size(); unsorted > 1; --unsorted) {
        for (std::size_t i = 0; i + 1 < unsorted; ++i) {
            if (condition(list[i], list[i + 1])) std::swap(list[i], list[i + 1]);
        }
    }
}

}  // namespace ArrayHelper
