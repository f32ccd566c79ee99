#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the dungeons, which show while the player has tickets. The badge of the button that leads to
/// both follows the gold dungeon alone.
class RedDot_DungeonMode_Root final : public RedDotGroup {
public:
    void Init() override;

    FIELDS(RedDot_DungeonMode_Root);
};
REGISTER_COMPONENT(RedDot_DungeonMode_Root);
