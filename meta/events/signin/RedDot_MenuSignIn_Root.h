#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the calendar: today's gift waits, or it was never opened.
class RedDot_MenuSignIn_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_MenuSignIn_Root);
