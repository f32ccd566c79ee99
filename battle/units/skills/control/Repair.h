#pragma once

#include "battle/traps/types/barricade/Trap_Barricade.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"

/// Mends a barricade, and protects it from all hits for a while.
class Repair final : public BaseBomb {
public:
    void OnFrame() override;

private:
    void Init() override;

    Ref<Trap_Barricade> barricade;
};
REGISTER_COMPONENT(Repair);
