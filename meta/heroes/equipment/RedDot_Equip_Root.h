#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the equipment. They show when something can be upgraded, worn or merged.
class RedDot_Equip_Root final : public RedDotGroup {
public:
    void Init() override;

    FIELDS(RedDot_Equip_Root);
};
REGISTER_COMPONENT(RedDot_Equip_Root);
