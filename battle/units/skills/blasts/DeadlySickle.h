#pragma once

#include "battle/units/skills/BaseBomb.h"

/// Strikes harder whoever has half of his health or less.
class DeadlySickle final : public BaseBomb {
private:
    void Init() override;
    void Launch() override;
};
REGISTER_COMPONENT(DeadlySickle);
