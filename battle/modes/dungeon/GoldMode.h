#pragma once

#include "battle/modes/rules/GameModeBase.h"

/// The gold dungeon.
class GoldMode final : public GameModeBase {
public:
    BattleSetup ChooseLevel() override;
    bool IntroducesNewUnits() const override { return false; }
};
