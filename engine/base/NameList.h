#pragma once

#include <algorithm>
#include <array>
#include <string_view>

/// Takes apart the names that a macro was given, as the preprocessor spells them: "Plain, Boss".
namespace NameList {

consteval std::size_t Count(std::string_view list) {
    return list.empty() ? 0 : 1 + static_cast<std::size_t>(std::count(list.begin(), list.end(), ','));
}

template <std::size_t Count>
consteval std::array<std::string_view, Count> Split(std::string_view list) {
    std::array<std::string_view, Count> names;
    for (std::string_view& name : names) {
        while (list.front() == ',' || list.front() == ' ')
            list.remove_prefix(1);
        name = list.substr(0, list.find(','));
        list.remove_prefix(name.size());
    }
    return names;
}

}  // namespace NameList
