#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the talent tab. It shows while there is a point to spend.
class RedDot_Talent_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_Talent_Root);
