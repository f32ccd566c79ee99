#pragma once

#include "battle/units/skills/BaseBomb.h"

/// A potion after which enemies take more damage.
class Compound final : public BaseBomb {
private:
    void Launch() override;
};
REGISTER_COMPONENT(Compound);
