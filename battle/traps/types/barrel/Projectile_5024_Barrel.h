#pragma once

#include "battle/traps/projectiles/Projectile.h"
#include "engine/base/Curve.h"
#include "engine/base/Math.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"

class CircleCollider;
class Unit;

/// Rolls straight on and bowls enemies over, each at most once a second. It breaks when it has spent its
/// strikes, and on bosses, boxes, barricades and walls; in lava it sinks. Tunnels find it by its collider.
class Projectile_5024_Barrel final : public Projectile {
public:
    struct BarrelData {
        float speed = 0.0f;
        float force = 0.0f;
        int bounceNum = 1;  // strikes left
        TrapUsableRange reach = TrapUsableRange::All;
        float bombRange = 0.0f;     // 0 when it doesn't explode
        float bombMuitople = 0.0f;  // the blast's damage as a share of its blow
        float slowValue = 0.0f;
        float slowTime = 0.0f;
        float dizzinessTime = 0.0f;
        Ref<Object> ownWall;  // of its trap; the barrel rolls through it
    };

    /// Lets it roll. `tier`: that of its trap, which decides its look.
    void Launch(Vec2 from, Vec2 direction, const BarrelData& data, int tier);
    /// Puts it in front of a tunnel's exit, to roll on from there.
    void ResetFireDir(Vec2 fireDir, Vec2 lastPos);

    Curve moveCurve;  // while it sinks: how far it has come
    Curve fallCurve;  // while it sinks: how large it still is

    void OnCreate() override;
    void OnFrame() override;

private:
    struct Struck {
        int uniqueId;
        float until;  // value of `flyTimer` until which it isn't struck again
    };

    void Roll(float way);
    /// Returns true when the barrel breaks on it.
    bool HitObject(const Collider& collider);
    bool BowlOver(Unit& unit);
    void Break();
    void BombProcess();
    Routine Fall(Vec2 goal);

    BarrelData barrelData;
    Vec2 dir;
    float flyTimer = 0.0f;
    bool isFall = false;
    RecycledVector<Struck> hitUnits;
    Object* figure = nullptr;
    CircleCollider* outline = nullptr;

    FIELDS(Projectile_5024_Barrel, moveCurve, fallCurve);
};
REGISTER_COMPONENT(Projectile_5024_Barrel);
