#pragma once

#include <optional>

#include "battle/IHittable.h"
#include "battle/traps/shared/FoldingTrap.h"
#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"

/// Raises its launcher, aims for a while, and sends a homing rocket at the farthest enemy that it can see.
class Trap_5018_Rocket final : public FoldingTrap {
public:
    Trap_5018_Rocket() : FoldingTrap(Counting::AttackButNotFolding) {}

    void Init(const TrapSheet& sheet, Vec2 facing) override;
    /// Called when one of its rockets explodes.
    void Blast(Vec2 center, float sizeRatio);

    CallBack<int, int> OnUpgradeCharacter;  // called with tier and branch

    void OnFrame() override;

protected:
    bool SightDetect() override;
    void AttackReadyStateEnter() override;
    void AttackReadyStateHandle() override;
    void OnRaised() override;
    void AttackStateEnter() override;
    void AttackTrigger() override;
    void AttackStateExit() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    bool HasTarget() const { return curTargetMonster && !curTargetMonster->IsDie(); }
    void AttackReadyRepel();
    void Aim();
    void TiltLauncher();
    void GenerateRocketProjectile(std::string_view name, float aside, float turnGain);
    void ScatterBombs(Vec2 center);

    HittableRef curTargetMonster;
    Vec2 targetDir{0.0f, 1.0f};
    std::optional<float> readyTimer;  // seconds aimed; empty while it rises
    int fireIndex = 0;                // number of the next rocket in the salvo
    float tiltDegrees = 0.0f;

    float readyTime = 1.0f;
    float bombRange = 0.6f;
    float ignitionTime = 0.3f;
    float repelGainRatio = 1.0f;
    float turnToRatio = 1.0f;
    float salvoRatio = 1.0f;                // share of a rocket's damage and of its blast's radius
    float cc_3_1_addBuffDamgeRatio = 0.0f;  // share of the blast
    float cc_3_1_addBuffTime = 0.0f;
    float cc_4_2_AtkGainRatio = 0.0f;  // share of its attack
};
REGISTER_COMPONENT(Trap_5018_Rocket);
