#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <type_traits>

#include "engine/base/NameList.h"

template <class Enum>
struct EnumName {
    Enum value;
    std::string_view name;
};

/// The names of an enumeration's values, for texts and scripts. This line below the enumeration lists them:
///     ENUM_NAMES(WaveKind, Plain, Boss);
/// Where the texts spell them differently, the table is written out:
///     template <> inline constexpr auto EnumNames<WaveKind> = std::to_array<EnumName<WaveKind>>({
///         {WaveKind::Plain, "plain"}, {WaveKind::Boss, "final boss"}});
template <class Enum>
inline constexpr std::nullptr_t EnumNames = nullptr;

template <class Enum, std::size_t Count>
consteval std::array<EnumName<Enum>, Count> PairWithNames(const std::array<Enum, Count>& values,
                                                          std::string_view list) {
    const auto names = NameList::Split<Count>(list);
    std::array<EnumName<Enum>, Count> pairs;
    for (std::size_t i = 0; i < Count; ++i)
        pairs[i] = {values[i], names[i]};
    return pairs;
}

#define ENUM_NAMES(Enum, ...)                                        \
    template <>                                                      \
    inline constexpr auto EnumNames<Enum> = [] {                     \
        using enum Enum;                                             \
        return PairWithNames(std::array{__VA_ARGS__}, #__VA_ARGS__); \
    }()

template <class Enum>
concept NamedEnum =
    std::is_enum_v<Enum> && !std::is_same_v<std::remove_cvref_t<decltype(EnumNames<Enum>)>, std::nullptr_t>;

template <NamedEnum Enum>
constexpr std::string_view NameOf(Enum value) {
    for (const auto& entry : EnumNames<Enum>) {
        if (entry.value == value) return entry.name;
    }
    return {};
}

template <NamedEnum Enum>
constexpr std::optional<Enum> FindEnum(std::string_view name) {
    for (const auto& entry : EnumNames<Enum>) {
        if (entry.name == name) return entry.value;
    }
    return std::nullopt;
}
