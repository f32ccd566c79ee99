#pragma once

#include "battle/units/skills/BaseBomb.h"

/// A sickle that strikes harder at enemies with half of their health or less.
class DeadlySickle final : public BaseBomb {
private:
    void Init() override;
    void Launch() override;
};
REGISTER_COMPONENT(DeadlySickle);
