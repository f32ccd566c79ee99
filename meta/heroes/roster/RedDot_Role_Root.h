#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the hero tab: a hero or skill is new, or a level can be paid for.
class RedDot_Role_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_Role_Root);
