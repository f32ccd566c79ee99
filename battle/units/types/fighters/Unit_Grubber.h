#pragma once

#include "battle/units/Unit.h"

/// Looks for walls that can be broken, and cares for little else while there are some.
class Unit_Grubber final : public Unit {
protected:
    void Scout() override;
};
REGISTER_COMPONENT(Unit_Grubber);
