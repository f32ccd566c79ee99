#pragma once

#include "battle/units/Unit.h"

/// Cares for nothing else while there are walls that can be broken.
class Unit_Grubber final : public Unit {
protected:
    void Scout() override;
};
REGISTER_COMPONENT(Unit_Grubber);
