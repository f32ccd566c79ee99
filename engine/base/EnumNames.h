#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <type_traits>

template <class Enum>
struct EnumName {
    Enum value;
    std::string_view name;
};

/// The names of an enumeration's values, for texts and scripts. Specialise it next to the enumeration:
///     template <> inline constexpr auto EnumNames<WaveKind> = std::to_array<EnumName<WaveKind>>({
///         {WaveKind::Plain, "Plain"}, {WaveKind::Boss, "Boss"}});
template <class Enum>
inline constexpr std::nullptr_t EnumNames = nullptr;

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
