#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the profile: new avatars and frames, and the name button until it was pressed once.
class RedDot_Menu_Profile final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_Menu_Profile);
