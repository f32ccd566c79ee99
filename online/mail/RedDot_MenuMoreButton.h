#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the mail box and of the button that leads to it: a mail waits that needs no code.
class RedDot_MenuMoreButton final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_MenuMoreButton);
