#pragma once

#include <vector>

#include "battle/units/skills/BaseBomb.h"

/// A fog that puts all units in it, of any camp, into the same random state.
class IceFog final : public BaseBomb {
private:
    void Launch() override;

    std::vector<StateType> statePool;

    DERIVED_FIELDS(IceFog, BaseBomb, statePool);
};
REGISTER_COMPONENT(IceFog);
