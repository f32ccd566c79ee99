#pragma once

#include "battle/traps/Trap.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"

/// Makes the trap on its tile ready, and lets it reload faster for a while.
class OverLoad final : public BaseBomb {
public:
    void OnFrame() override;

private:
    void Init() override;
    void LetGo() override;

    Ref<Trap> trap;
};
REGISTER_COMPONENT(OverLoad);
