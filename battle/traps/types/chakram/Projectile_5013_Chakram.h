#pragma once

#include "battle/traps/projectiles/SweptProjectile.h"
#include "engine/base/Registration.h"

class Unit;

/// A blade that bounces off walls and targets, each time towards an enemy that it can see, and wobbles more
/// with each bounce. It needs its trap only for splitting.
class Projectile_5013_Chakram final : public SweptProjectile {
public:
    void Init(Vec2 from, Vec2 direction, int bounceNum, int splitNum, TrapUsableRange reach);
    int Bounces() const { return flight.hitCount; }
    void Recycle() override;

    float Speed = 10.0f;

    void OnFrame() override;

protected:
    After Meet(const Collider& collider) override;

private:
    Vec2 Wobble();
    void CountBounce();
    void BounceOff(const Collider& wall);
    void Cut(IHittable& target, bool hasTurned);
    void Split(const Unit* next, bool isOffUnit);
    void Turn(const Unit* next, bool isOffUnit);
    Unit* FindMonsterByRange(const Unit* struck) const;

    struct Flight {
        Vec2 dir;
        Vec2 heading;  // with its wobble
        float MoveSpeed = 0.0f;
        int bounceNum = 0;
        int SplitNum = 0;
        TrapUsableRange reach = TrapUsableRange::All;
        int hitCount = 0;
        int hitEnemyCount = 0;
        float sinceBounce = 0.0f;  // seconds
        float dirVariationTimer = 0.0f;
        float dirVariationTime = 1.0f;
        float dirVariationAngle = 0.0f;  // radians
    };
    Flight flight;

    DERIVED_FIELDS(Projectile_5013_Chakram, SweptProjectile, Speed);
};
REGISTER_COMPONENT(Projectile_5013_Chakram);
