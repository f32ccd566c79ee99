#pragma once

#include <array>

#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"
#include "engine/sound/SoundSource.h"

class Projectile_5028_Laser;

/// Keeps a beam on for a while: straight ahead, whether enemies are there or not, or following one enemy once
/// it has learnt that.
class Trap_5028_Laser final : public Trap {
public:
    /// Values from its row and from the rows of its traits, learnt or not, since every beam charges.
    struct Tuning {
        float holdSeconds = 0.0f;
        float attackGap = 0.0f;      // seconds between two strikes
        float weakRate = 0.0f;       // share that is lost with each tile
        float weakRateMinus = 0.0f;  // by which a focused beam loses less
        float length = 0.0f;
        float chargeGrowth = 0.0f;  // share for each level of charge
        int chargeMax = 0;
        int chargeStart = 0;  // strikes on one unit that don't charge yet
        float explodeArea = 0.0f;
        float scatterShare = 0.0f;
        float scanSeconds = 0.0f;  // between two sweeps of the radar
        float scanKillShare = 0.0f;
    };

    void Init(const TrapSheet& sheet, Vec2 facing) override;
    void Recycle() override;

    // ---- For its beams
    Vec2 RealCenter() const { return TrapCenter(); }
    bool CanPenetrate() const { return GetTier(1, 1); }
    bool CanExplode() const { return GetTier(3, 1); }
    bool HasLaserPlus() const { return GetTier(3, 2); }
    bool CanScatter() const { return GetTier(4, 1); }

    Tuning tuning;
    float attackAngle = 0.0f;    // degrees from where it looks
    float attackTimer = 0.0f;    // seconds to the next strike, by the first beam that meets a target
    float weakRateMinus = 0.0f;  // share that the running attack loses with each tile
    std::size_t laserColorIdx = 0;

    void OnFrame() override;

protected:
    /// Throws when the figure lacks a clip.
    void GetAnimation() override;
    bool SightDetect() override;
    /// Leaves out those whom the beam couldn't follow: the corners of what it watches are too far away.
    bool IgnoreUnit(IHittable& hittable) const override;
    void AttackReadyStateEnter() override;
    void AttackReadyStateHandle() override;
    void AttackStateEnter() override;
    void AttackStateHandle() override;
    void AttackStateExit() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    bool CanAround() const { return GetTier(1, 2); }
    void ReadTuning();
    bool IsWithinTracking(const IHittable& target) const;
    bool Track();
    void TakeBeams();
    void ReturnBeams();
    void SweepRadar();

    std::array<Ref<Projectile_5028_Laser>, 2> beams;
    HittableRef attackTarget;
    float attackHoldTime = 0.0f;  // seconds to go
    float nowwaittime = 0.0f;     // seconds to the next sweep
    SoundSource aduio;
};
REGISTER_COMPONENT(Trap_5028_Laser);
