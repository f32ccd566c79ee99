#pragma once

#include "core/FeatureHooks.h"

/// Gives the battle its pages and the rules of its modes.
struct BattleScreens {
    static void Connect(FeatureHooks& hooks);
};
REGISTER_FEATURE(BattleScreens);
