#pragma once

#include <vector>

#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"
#include "engine/time/Tasks.h"

/// A song that stuns all units around, of any camp, and hurts them when it ends.
class ChristmasSong final : public BaseBomb {
private:
    void Launch() override;
    Routine Sing();

    std::vector<Ref<Unit>> preHitList;
};
REGISTER_COMPONENT(ChristmasSong);
