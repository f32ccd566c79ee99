#pragma once

#include "battle/traps/Trap.h"

/// A trap that rises before its attack and folds away after it. Its cool-down doesn't end before it has
/// folded, and it is ready again when its figure has reloaded.
class FoldingTrap : public Trap {
protected:
    /// Which seconds count towards the cool-down.
    enum class Counting { AfterFolding, AttackButNotFolding, SinceTheAttackBegan };

    explicit FoldingTrap(Counting counting = Counting::AfterFolding) : counting(counting) {}

    void GetAnimation() override;
    /// Lets the trap rise, and calls `OnRaised` when it has.
    void AttackReadyStateEnter() override;
    void AttackReadyStateHandle() override {}
    virtual void OnRaised() { ChangeState(TrapState::Attack); }
    /// Counts the attack's seconds towards the cool-down, for those kinds where they count.
    void AttackStateHandle() override;
    /// Lets the trap fold away.
    void AttackStateExit() override;
    void CoolDownStateEnter() override;
    void CoolDownStateHandle() override;
    void ReloadStateEnter() override { ReloadThenIdle(); }
    void SilenceStateEnter() override;

    const PuppetClip* raise = nullptr;
    const PuppetClip* recycle = nullptr;

private:
    void CoolDownProcess();

    Counting counting;
    bool isRecycleAni = false;  // it is folding
};
