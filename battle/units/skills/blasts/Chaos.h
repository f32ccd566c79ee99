#pragma once

#include "battle/units/skills/BaseBomb.h"

/// Smoke in which enemies lose their way.
class Chaos final : public BaseBomb {
private:
    void Launch() override;

    float chaosDuration = 2.0f;

    DERIVED_FIELDS(Chaos, BaseBomb, chaosDuration);
};
REGISTER_COMPONENT(Chaos);
