#pragma once

#include "battle/BattlePages.h"

/// Gives the battle its pages and the rules of its modes.
struct BattleScreens {
    static BattlePages Pages();
};
