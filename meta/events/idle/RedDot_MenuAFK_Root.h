#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the idle rewards. One shows while the store is full, and until the window was opened once.
/// The other shows while six hours can be had at once.
class RedDot_MenuAFK_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_MenuAFK_Root);
