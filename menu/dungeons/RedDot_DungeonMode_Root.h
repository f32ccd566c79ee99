#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the dungeons: tickets are waiting. Their entry shows only the gold dungeon's.
class RedDot_DungeonMode_Root final : public RedDotGroup {
public:
    void Init() override;
};

template <class Visitor>
void Describe(Visitor&, RedDot_DungeonMode_Root&) {}
REGISTER_COMPONENT(RedDot_DungeonMode_Root);
