#pragma once

#include "battle/traps/projectiles/SweptProjectile.h"
#include "data/GameTypes.h"

/// Flies straight on and hits all targets of another camp on its way, until it has spent its hits or comes to
/// a wall.
class StraightProjectile : public SweptProjectile {
public:
    void Launch(Vec2 from, Vec2 direction, int hits = 1);
    Vec2 Direction() const { return dir; }
    void Recycle() override;

    float Speed = 13.0f;  // world units a game second
    /// Barricades don't stop it as walls do: the player's shots pass them, and other shots hit them as
    /// targets.
    bool passesBarricades = false;
    CampType campType = CampType::Player;

    void OnFrame() override;

protected:
    After Meet(const Collider& collider) override;
    /// Returns null unless it is alive and of another camp.
    IHittable* FindFoe(const Collider& collider) const;
    bool IsStoppedBy(const Collider& collider) const;

    Vec2 dir;
    int hitCount = 1;  // hits left before it is spent

    DERIVED_FIELDS(StraightProjectile, SweptProjectile, Speed, passesBarricades);
};
