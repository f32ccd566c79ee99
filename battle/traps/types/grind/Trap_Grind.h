#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/draw/ParticleSystem.h"

class Projectile_ToxicFog;

/// Grinds all enemies on it. All damage comes out of a store that refills slowly; when that is empty, the
/// grinder jams.
class Trap_Grind final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    bool IsBlocked() const { return isBlocked; }
    float RealCapacity() const { return maxblockValueCapacity + capacityRise; }
    /// Poisons the enemies in its fog; called for each breath of the fog.
    void Poison();

    void OnFrame() override;

protected:
    void AttackStateEnter() override;
    void CoolDownStateEnter() override;
    void CoolDownStateHandle() override;
    void CoolDownStateExit() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void Grind(Unit& unit);
    void Jam();
    void ProfitFrom(Unit& dying);
    void ReleaseFog();

    float maxblockValueCapacity = 0.0f;
    float capacityRise = 0.0f;           // further capacity, won by kills
    float curBolckValueCapacity = 0.0f;  // damage left in the store
    float blockClearValue = 0.0f;        // refilled a second
    float delayTime = 0.0f;              // seconds of a jam
    float delayFlagTime = 0.0f;          // game time when it jammed
    bool isBlocked = false;
    RecycledVector<int> slowedUnitId;  // ids of units since the last jam
    Ref<Projectile_ToxicFog> toxicFog;

    int character2_1_GoldBonus = 0;
    float character3_1_CapacityBonus = 0.0f;  // share won by each kill
    float character3_2_SlowValue = 0.0f;
    float character3_2_SlowDuration = 0.0f;
    float character4_1_EffectValue = 0.0f;
    float character4_1_EffectDuration = 0.0f;

    Ref<ParticleSystem> chips;
    Ref<ParticleSystem> smoke;

    DERIVED_FIELDS(Trap_Grind, Trap, chips, smoke);
};
REGISTER_COMPONENT(Trap_Grind);
