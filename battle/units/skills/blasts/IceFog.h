#pragma once

#include <vector>

#include "battle/units/skills/BaseBomb.h"

/// Leaves one trouble, drawn at random, on all in it, of any camp.
class IceFog final : public BaseBomb {
private:
    void Launch() override;

    std::vector<StateType> statePool;

    DERIVED_FIELDS(IceFog, BaseBomb, statePool);
};
REGISTER_COMPONENT(IceFog);
