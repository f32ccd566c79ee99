#pragma once

#include "engine/base/Describe.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the equipment: something can be raised, worn or merged.
class RedDot_Equip_Root final : public RedDotGroup {
public:
    void Init() override;
};
template <class Visitor>
void Describe(Visitor&, RedDot_Equip_Root&) {}
REGISTER_COMPONENT(RedDot_Equip_Root);
