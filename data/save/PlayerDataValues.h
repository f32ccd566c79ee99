#pragma once

#include "data/save/PlayerData.h"
#include "engine/base/Registration.h"

/// Scripts reach the whole save: PlayerData.gold.
template <class Visitor>
void Describe(Visitor& visitor, PlayerData& player) {
    Describe(visitor, player.data);
}
REGISTER_ROOT(PlayerData);
