#pragma once

#include "battle/units/skills/BaseBomb.h"

/// Arrows that hurt and stun when they have come down.
class ArrowBomb final : public BaseBomb {
private:
    void Init() override;
    bool Scout() override;
    void Launch() override;
};
REGISTER_COMPONENT(ArrowBomb);
