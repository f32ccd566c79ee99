#pragma once

#include "battle/traps/Trap.h"
#include "battle/traps/shared/ChainTargets.h"
#include "battle/traps/types/lightning/ILightningLauncher.h"
#include "core/pools/RecycleParticle.h"
#include "engine/base/Registration.h"

/// Strikes an enemy near the middle of its range with lightning that leaps on to others and stuns them.
class Trap_Lightning final : public Trap, public ILightningLauncher {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    void Recycle() override;

    Component& DependenceObject() override { return *this; }
    int LaunchCount() const override { return launchCount; }
    void SetLaunchCount(int count) override { launchCount = count; }
    int ExtraLaunchCountInEnd() const override { return lastLaunchCount; }
    bool ExtraLaunchInEnd() const override { return GetTier(4, 2); }
    Unit* FindAttackObject(int currentId, Vec2 position) override;
    void OnLightningLaunch(Unit& unit, Vec2 origin, bool isSingle) override;
    void EndLightning() override;
    void ClearRecord() override { hitUnit.Clear(); }

    void OnFrame() override;

protected:
    bool SightDetect() override;
    void AttackTrigger() override;
    void CoolDownStateEnter() override;
    void CoolDownStateExit() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void OnHitUnit(Unit& unit, bool isSingle);
    void ShowStaticElectric();
    void PulseStaticElectric();

    int maxLaunchCount = 3;  // strikes in each attack
    int launchCount = 3;
    int lastLaunchCount = 1;
    float dizzinessEffectDuration = 0.0f;
    float loneFactor = 1.0f;
    float pulseSeconds = 0.0f;  // between two discharges of the static field
    float pulseShare = 0.0f;    // share of its attack
    float pulseTime = -1.0f;    // game time of the last one
    ChainTargets hitUnit;       // units that the running chain has struck
    bool isSingle = false;      // the first enemy that it found was all alone
    int coolDownSoundIndex = -1;
    Ref<RecycleParticle> staticElectric;
};
REGISTER_COMPONENT(Trap_Lightning);
