#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the hero tab. It shows when a hero or a skill is new, or when a level can be paid.
class RedDot_Role_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_Role_Root);
