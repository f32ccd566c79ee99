#pragma once

#include "battle/modes/rules/GameModeBase.h"

/// The endless challenge: traps are paid with the cards of the run's bag.
class ChallengeMode final : public GameModeBase {
public:
    BattleSetup ChooseLevel() override;
    bool BeginsWithLoadout() const override { return false; }
    bool CanStart() const override { return true; }

    std::vector<TrapType> TrapsOfBattle() const override;
    int TrapPrice(TrapType trap) const override;
    bool CanPayTrap(TrapType trap) const override;
    void PayTrap(TrapType trap, int price) override;
    int TrapWorth(TrapType trap) const override;

    bool HasRevive() const override { return true; }
    void ReportRevive() const override;
};
