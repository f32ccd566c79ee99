#pragma once

#include "battle/units/skills/BaseBomb.h"
#include "engine/time/Tasks.h"

/// Arrows that hurt and stun when they have come down.
class ArrowBomb final : public BaseBomb {
private:
    void Init() override;
    bool Scout() override;
    Routine DelayLaunch();
    void Launch() override;
};
REGISTER_COMPONENT(ArrowBomb);
