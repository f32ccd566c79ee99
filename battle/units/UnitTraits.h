#pragma once

#include "engine/base/Describe.h"
#include "engine/base/EnumNames.h"

/// Which way a kind takes while it has no target.
enum class RouteHabit {
    Plain,
    AlongTheGround,  // flies where others walk, as long as they have a way
    ToWalls          // to the walls that can be broken, while there are some
};
ENUM_NAMES(RouteHabit, Plain, AlongTheGround, ToWalls);

/// What a kind's template says of it, for the rules that all units share.
struct UnitTraits {
    RouteHabit routeHabit = RouteHabit::Plain;
    bool showsLives = false;     // as marks on its health bar
    bool spillsPurse = false;    // blood stones show where it dies
    bool breaksThrough = false;  // walks through others, and one blow ends a barricade

    FIELDS(UnitTraits, routeHabit, showsLives, spillsPurse, breaksThrough);
};
