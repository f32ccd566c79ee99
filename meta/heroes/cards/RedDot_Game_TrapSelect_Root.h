#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the loadout. It shows while an owned trap hasn't been looked at there.
class RedDot_Game_TrapSelect_Root final : public RedDotGroup {
public:
    void Init() override;

    FIELDS(RedDot_Game_TrapSelect_Root);
};
REGISTER_COMPONENT(RedDot_Game_TrapSelect_Root);
