#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the calendar. It shows while today's gift waits, and until the calendar was opened once.
class RedDot_MenuSignIn_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_MenuSignIn_Root);
