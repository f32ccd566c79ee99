#pragma once

#include "battle/traps/shared/FoldingTrap.h"
#include "battle/traps/types/spider/Projectile_5023_Spider.h"
#include "engine/base/Registration.h"

/// Turns towards the farthest enemy that it can see, and shoots a web that holds all enemies where it lands.
class Trap_5023_Spider final : public FoldingTrap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    /// Called when the lightning of one of its webs has killed an enemy.
    void CountKill();

    void OnFrame() override;

protected:
    bool SightDetect() override;
    void AttackReadyStateEnter() override;
    void AttackReadyStateHandle() override { Aim(); }
    void OnRaised() override;
    void AttackStateEnter() override;
    void AttackStateHandle() override { Aim(); }
    void AttackTrigger() override;
    void AttackStateExit() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void ReplaceLostTarget();
    void Aim();
    void TurnLauncher();
    Projectile_5023_Spider::Weave WeaveWeb() const;

    Ref<Unit> curTargetMonster;
    Vec2 targetDir{0.0f, 1.0f};
    float launcherDegrees = 0.0f;  // from upright
    float imprisonRange = 0.6f;
    float imprisonTime = 0.0f;
    int killCount = 0;

    // Damage for each card level
    float cc_2_2_addAtkByLvRatio = 0.0f;
    float cc_3_1_fireDamageLvRatio = 0.0f;
    float cc_3_2_lightningLvRatio = 0.0f;
    float cc_3_1_fireTime = 0.0f;
};
REGISTER_COMPONENT(Trap_5023_Spider);
