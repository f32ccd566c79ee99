#pragma once

#include <vector>

#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"
#include "engine/draw/ParticleSystem.h"

class Projectile_ToxicFog;

/// Grinds everybody on it. All damage comes out of a store that refills slowly; when that is empty, it jams.
class Trap_Grind final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    bool IsBlocked() const { return isBlocked; }
    float RealCapacity() const { return maxblockValueCapacity + capacityRise; }
    /// A breath of its fog.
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
    float capacityRise = 0.0f;           // won by kills
    float curBolckValueCapacity = 0.0f;  // left
    float blockClearValue = 0.0f;        // refilled a second
    float delayTime = 0.0f;              // seconds of a jam
    float delayFlagTime = 0.0f;          // game time when it jammed
    bool isBlocked = false;
    std::vector<int> slowedUnitId;  // since the last jam
    Ref<Projectile_ToxicFog> toxicFog;

    int goldPerKill = 0;
    float capacityPerKill = 0.0f;  // a share
    float slowShare = 0.0f;
    float slowSeconds = 0.0f;
    float poisonPerLevel = 0.0f;
    float poisonSeconds = 0.0f;

    Ref<ParticleSystem> chips;
    Ref<ParticleSystem> smoke;

    DERIVED_FIELDS(Trap_Grind, Trap, chips, smoke);
};
REGISTER_COMPONENT(Trap_Grind);
