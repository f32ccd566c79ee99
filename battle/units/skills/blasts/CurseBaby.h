#pragma once

#include "battle/units/skills/BaseBomb.h"

/// Takes a share of the enemies' present health, whatever their defence. Bosses are spared.
class CurseBaby final : public BaseBomb {
private:
    void Launch() override;
};
REGISTER_COMPONENT(CurseBaby);
