#pragma once

#include "core/CallBack.h"
#include "engine/base/OrderedMap.h"

/// What the gifts of the day, the week and the month share: their cells, their window and their badge live
/// apart.
struct PeriodicTools {
    static inline CallBack<> renewalScrollbar;  // every open window takes part while it exists
    static inline CallBack<> refreshRedDot;     // as well
    static inline OrderedMap<int, int>
        freeMaxCount;  // 10 x period + place -> how often a free gift can be had
};
