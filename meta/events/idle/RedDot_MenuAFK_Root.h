#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the idle rewards: the store is full or was never opened; a quick one can be had.
class RedDot_MenuAFK_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_MenuAFK_Root);
