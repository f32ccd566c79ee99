#pragma once

#include "battle/units/skills/BaseBomb.h"
#include "engine/time/Tasks.h"

/// Three volleys of arrows, half a second apart.
class ArrowRain final : public BaseBomb {
private:
    bool Scout() override { return false; }
    void Launch() override;
    Routine Rain();
};
REGISTER_COMPONENT(ArrowRain);
