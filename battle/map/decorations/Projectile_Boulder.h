#pragma once

#include <vector>

#include "battle/map/decorations/Decoration_Boulder.h"
#include "battle/traps/projectiles/Projectile.h"
#include "engine/base/Curve.h"
#include "engine/time/Tasks.h"

class CircleCollider;
class Puppet;
class Unit;

/// A boulder that rolls faster and faster. It flattens units until its hardness is spent. It breaks on boxes
/// and barricades, which it smashes, and on walls, bosses and other boulders. In lava it sinks.
class Projectile_Boulder final : public Projectile {
public:
    void Init(Vec2 from, Vec2 direction, Decoration_Boulder::BoulderType type, const DecorationSheet& row);

    float maxSpeed = 3.6f;  // world units a second
    Curve moveCurve;        // while it sinks: how far it has come
    Curve fallCurve;        // while it sinks: how large it still is

    void OnFrame() override;

private:
    /// Hits what the collider belongs to. Returns true when the boulder breaks on it.
    bool Meet(const Collider& collider);
    bool Flatten(Unit& unit);
    bool CheckFall();
    Routine Fall(Vec2 goal);
    void PlayDieEffect();

    CircleCollider* circleCollider2D = nullptr;
    Puppet* spine_boulder_ani = nullptr;
    Decoration_Boulder::BoulderType boulderType = Decoration_Boulder::BoulderType::Boulder;
    std::vector<int> flattened;  // ids of the units that it has hit
    Vec2 dir;
    float moveSpeed = 0.0f;
    int Hardness = 0;  // how many units it flattens before it breaks
    bool isFall = false;

    FIELDS(Projectile_Boulder, maxSpeed, moveCurve, fallCurve);
};
REGISTER_COMPONENT(Projectile_Boulder);
