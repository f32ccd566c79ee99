#pragma once

#include "battle/units/skills/BaseBomb.h"

/// Leaves one trouble, drawn at random, on all in it, of any camp.
class IceFog final : public BaseBomb {
private:
    void Launch() override;
};
REGISTER_COMPONENT(IceFog);
