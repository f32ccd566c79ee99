#pragma once

#include "battle/modes/dungeon/DungeonMode.h"

struct ModeBuffSheet;

/// The gold dungeon: whoever lasts three minutes has won, and every kill has put gold aside, won or lost.
class GoldMode final : public DungeonMode {
public:
    GoldMode() : DungeonMode(GameMode::Gold, 180.0f) {}

    /// The buffs of the coming run, of either dungeon, in the place of all others.
    static void AddModeBuff(const std::vector<const ModeBuffSheet*>& buffs);

    BattleSetup ChooseLevel() override;
    void KillUnitEarn(Unit& unit, UnitDeathReason reason) override;
    bool IntroducesNewUnits() const override { return false; }
    BattleReward MatchResultReward(bool isWin, int levelStarNum) override;
    int Count() const override { return goldCount; }

private:
    void OnTimeUp() override;

    int goldCount = 0;
};
