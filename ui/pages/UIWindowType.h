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
ENUM_NAMES(UIWindowType, Bottom, Fixed, Normal, Normal2, Popup, SpecialEffect, Popup2, Top, Top2, Top3,
           Debug);
