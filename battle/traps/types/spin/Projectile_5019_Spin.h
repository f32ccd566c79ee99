#pragma once

#include <optional>

#include "battle/traps/projectiles/StraightProjectile.h"
#include "engine/base/Registration.h"

/// A blade that the whirl has let go. It strikes whatever is in its way, the player's own things too.
class Projectile_5019_Spin final : public StraightProjectile {
public:
    void Recycle() override;

    float RecycleTime = 5.0f;  // game seconds that it flies on after a strike

    void OnFrame() override;

protected:
    After Meet(const Collider& collider) override;

private:
    std::optional<float> secondsSinceStrike;
};
REGISTER_COMPONENT(Projectile_5019_Spin);
