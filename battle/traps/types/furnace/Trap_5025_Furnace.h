#pragma once

#include "battle/traps/shared/FoldingTrap.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"

class ParticleSystem;

/// Fills its range with fire in bursts, whether enemies are there or not. It sets each enemy alight once, and
/// again when that burn is over.
class Trap_5025_Furnace final : public FoldingTrap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    /// Returns the seconds since the tick before, for the listeners of the next two.
    float AtkInterTimer() const { return atkInterTimer; }

    CallBack<Unit&> OnCastUnitPerFrame;  // with each tick, for every enemy in the flames
    CallBack<Unit&> OnUnitAddState;      // for each enemy that it has just set alight

    void OnFrame() override;

protected:
    void IdleStateHandle() override;
    void AttackStateEnter() override;
    void AttackStateHandle() override;
    void AttackStateExit() override;
    void ReloadStateEnter() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    struct DelayUnit {
        Ref<Unit> unit;
        float delayTime;  // seconds for which it still burns
    };

    void ShowFlame();
    void Scorch(Unit& unit);
    void SetAlight(Unit& unit);
    void CountDownBurns();
    void UnitDieAddGold(Unit& unit);

    float atkTime = 0.0f;  // seconds of a burst
    float atkTimer = 0.0f;
    float atkInterTimer = 0.0f;
    float burnDuration = 0.0f;
    RecycledVector<DelayUnit> hitDelayUnits;

    float cc_2_1_slowValue = 0.0f;
    int cc_2_2_killAddGold = 0;
    float cc_3_1_cdDmgRatio = 0.0f;
    float cc_3_2_armorValue = 0.0f;
    float cc_4_1_burnMuitople = 1.0f;
    float cc_4_2_bombDmgRatio = 0.0f;

    ParticleSystem* furnaceParticle = nullptr;  // from its mouth
    ParticleSystem* groundFire = nullptr;
};
REGISTER_COMPONENT(Trap_5025_Furnace);
