#pragma once

#include <optional>

#include "battle/IHittable.h"
#include "battle/traps/projectiles/Projectile.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"

class Projectile_5028_LaserScatter;
class Trap_5028_Laser;

/// One beam of a laser trap. It ends at the first target or, when it pierces, at the first wall. It strikes
/// whenever the trap's interval is over: harder at near targets, and harder the longer it has stayed on one
/// unit.
class Projectile_5028_Laser final : public Projectile {
public:
    void Init(Trap_5028_Laser& trap, bool isPlus);
    /// Must be called in each frame in which it is on.
    void Shine();
    /// Hides the beam, which keeps its charge for the next attack.
    void SwitchOff();

    void OnCreate() override;

private:
    struct ShortDistanceBackValue {
        HittableRef hittable;
        float distance;  // from `glowPoint`
    };

    void Place();
    std::optional<float> FindWall() const;
    void FindTargets(float upTo);
    void FindScatterUnits();
    void Draw(float length);
    void Tick();
    float ValueAt(float distance) const;
    void Strike(IHittable& target, float value, bool isAmongMany) const;
    void Explode(const Unit& unit) const;
    void UpdateLastFirstHitUnit(Ref<Unit> unit);

    Trap_5028_Laser* sourceTrap = nullptr;  // never gone: the trap gives its beams back before it ends
    bool isLaserPlus = false;
    Projectile_5028_LaserScatter* light = nullptr;

    // Reckoned anew in each frame
    Vec2 glowPoint;  // where the beam begins
    Vec2 offsetDir;
    RecycledVector<ShortDistanceBackValue> targets;  // the nearest first
    Ref<Unit> firstHitUnit;
    float firstHitDistance = 0.0f;
    RecycledVector<Ref<Unit>> scatterUnits;

    Ref<Unit> lastFirstHitUnit;
    int lastFirstHitUnitHurtTimes = 0;
    int chargeLevel = 0;

    FIELDS(Projectile_5028_Laser);
};
REGISTER_COMPONENT(Projectile_5028_Laser);
