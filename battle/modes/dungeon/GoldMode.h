#pragma once

#include "battle/modes/dungeon/DungeonMode.h"

struct ModeBuffSheet;

/// The gold dungeon: players win by lasting three minutes. Every kill earns gold, even when the battle is
/// lost.
class GoldMode final : public DungeonMode {
public:
    GoldMode() : DungeonMode(GameMode::Gold, 180.0f) {}

    /// Replaces all buffs by those of the coming run, in either dungeon.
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
