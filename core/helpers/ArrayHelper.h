#pragma once

#include <cstddef>
#include <utility>

namespace ArrayHelper {

/// `condition(a, b)` says that a must come after b; the others keep their order. Unlike the standard sorts it
/// bears any rule, also one that is no strict order. For short lists.
template <class List, class Condition>
void Sort(List& list, Condition condition) {
    for (std::size_t unsorted = list.size(); unsorted > 1; --unsorted) {
        for (std::size_t i = 0; i + 1 < unsorted; ++i) {
            if (condition(list[i], list[i + 1])) std::swap(list[i], list[i + 1]);
        }
    }
}

}  // namespace ArrayHelper
