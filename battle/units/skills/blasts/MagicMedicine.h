#pragma once

#include "battle/units/skills/BaseBomb.h"

/// A potion that bewitches enemies.
class MagicMedicine final : public BaseBomb {
private:
    void Launch() override;
};
REGISTER_COMPONENT(MagicMedicine);
