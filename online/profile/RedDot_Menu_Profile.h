#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the profile: for new avatars and frames, and for the name button until its first press.
class RedDot_Menu_Profile final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_Menu_Profile);
