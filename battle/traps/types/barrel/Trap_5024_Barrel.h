#pragma once

#include "battle/traps/Trap.h"
#include "battle/traps/types/barrel/Projectile_5024_Barrel.h"
#include "engine/base/Registration.h"

/// Rolls barrels down the lane in front of it.
class Trap_5024_Barrel final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;

    CallBack<Unit&> OnHitUnit;  // called for every unit that a barrel strikes

protected:
    void AttackStateEnter() override;
    void AttackStateHandle() override;
    void AttackTrigger() override;
    void AttackAnimationComplete() override;
    void ReloadStateEnter() override { ReloadThenIdle(); }
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void BeginBarrel();

    Projectile_5024_Barrel::BarrelData barrelData;  // what its row and its traits give to each barrel
    int barrelNum = 1;                              // in each attack
    float barrelIntervalTime = 0.5f;
    int barrelLaunchNum = 0;  // barrels still to come
    float interTimer = 0.0f;
};
REGISTER_COMPONENT(Trap_5024_Barrel);
