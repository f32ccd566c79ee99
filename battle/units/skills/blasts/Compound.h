#pragma once

#include "battle/units/skills/BaseBomb.h"

/// A potion after which enemies take more damage.
class Compound final : public BaseBomb {
private:
    void SetLaunch() override;
    void Launch() override;
};
REGISTER_COMPONENT(Compound);
