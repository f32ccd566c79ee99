#pragma once

#include "engine/base/EnumNames.h"

/// The layers of pages. Higher numbers lie in front.
enum class UIWindowType {
    Bottom = 2,
    Fixed = 10,
    Normal = 100,
    Normal2 = 200,
    Popup = 300,
    SpecialEffect = 400,
    Popup2 = 500,
    Top = 800,
    Top2 = 1000,
    Top3 = 2000,
    Debug = 5000,
};
template <>
inline constexpr auto EnumNames<UIWindowType> =
    std::to_array<EnumName<UIWindowType>>({{UIWindowType::Bottom, "Bottom"},
                                           {UIWindowType::Fixed, "Fixed"},
                                           {UIWindowType::Normal, "Normal"},
                                           {UIWindowType::Normal2, "Normal2"},
                                           {UIWindowType::Popup, "Popup"},
                                           {UIWindowType::SpecialEffect, "SpecialEffect"},
                                           {UIWindowType::Popup2, "Popup2"},
                                           {UIWindowType::Top, "Top"},
                                           {UIWindowType::Top2, "Top2"},
                                           {UIWindowType::Top3, "Top3"},
                                           {UIWindowType::Debug, "Debug"}});
