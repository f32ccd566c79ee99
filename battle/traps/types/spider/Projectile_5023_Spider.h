#pragma once

#include <optional>

#include "battle/traps/equipment/LightningLauncher.h"
#include "battle/traps/projectiles/SweptProjectile.h"
#include "engine/base/Registration.h"

class SpriteRenderer;

/// A ball of web that follows its target. On the first enemy it spreads and holds all enemies around but
/// bosses. Anything else that it touches ends it.
class Projectile_5023_Spider final : public SweptProjectile {
public:
    enum class SpiderType { None, Fire, Lightning };  // in the order of its `sprites`

    struct Weave {
        SpiderType spiderType = SpiderType::None;
        TrapUsableRange reach = TrapUsableRange::All;
        float spiderRange = 0.0f;
        float imprisonTime = 0.0f;
        bool bites = false;  // deals its blow to those that it holds
        float fire_dmg = 0.0f;
        float fire_dur = 0.0f;
        float lightning_dmg = 0.0f;
    };

    void Launch(Vec2 from, Vec2 direction, Ref<Unit> target, const Weave& newWeave);

    float Speed = 15.0f;

    void OnCreate() override;
    void OnFrame() override;

private:
    void Fly();
    After Meet(const Collider& collider) override;
    void Imprison(Unit& unit);
    void Spread(Unit& first);
    void OnHitUnit(Unit& unit);
    void Fade();

    Weave weave;
    Vec2 dir;
    Ref<Unit> targetMonster;
    bool isLaunch = false;  // it has spread
    float seconds = 0.0f;   // since it was shot, or has spread
    LightningLauncher lightning{*this, [this](Unit& unit, bool) { OnHitUnit(unit); }};
    SpriteRenderer* net = nullptr;

    DERIVED_FIELDS(Projectile_5023_Spider, SweptProjectile, Speed);
};
REGISTER_COMPONENT(Projectile_5023_Spider);
