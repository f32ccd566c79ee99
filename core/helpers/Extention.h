#pragma once

#include <algorithm>
#include <cstddef>
#include <vector>

/// Find what a list holds more than once. Elements belong to one group when `keyOf` returns equal keys for
/// them. Results are sorted by group; groups and elements keep the order of the list.
namespace Extention {

template <class T, class KeyOf>
std::vector<std::vector<T>> GroupBy(const std::vector<T>& list, KeyOf keyOf) {
    std::vector<std::vector<T>> groups;
    for (const T& element : list) {
        const auto group = std::ranges::find_if(
            groups, [&](const auto& known) { return keyOf(known.front()) == keyOf(element); });
        (group == groups.end() ? groups.emplace_back() : *group).push_back(element);
    }
    return groups;
}

/// Returns all but the first two elements of each group.
template <class T, class KeyOf>
std::vector<T> getMoreThanOnceRepeated(const std::vector<T>& list, KeyOf keyOf) {
    std::vector<T> found;
    for (const std::vector<T>& group : GroupBy(list, keyOf)) {
        if (group.size() > 2) found.insert(found.end(), group.begin() + 2, group.end());
    }
    return found;
}

/// Returns all elements of the groups that have more than `demand`.
template <class T, class KeyOf>
std::vector<T> getAllRepeated(const std::vector<T>& list, KeyOf keyOf, std::size_t demand) {
    std::vector<T> found;
    for (const std::vector<T>& group : GroupBy(list, keyOf)) {
        if (group.size() > demand) found.insert(found.end(), group.begin(), group.end());
    }
    return found;
}

}  // namespace Extention
