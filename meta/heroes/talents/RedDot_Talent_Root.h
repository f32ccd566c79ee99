#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the talent tab: a point waits to be spent.
class RedDot_Talent_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_Talent_Root);
