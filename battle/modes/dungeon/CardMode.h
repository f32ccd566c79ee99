#pragma once

#include "battle/modes/rules/GameModeBase.h"

/// The card dungeon.
class CardMode final : public GameModeBase {
public:
    BattleSetup ChooseLevel() override;
};
