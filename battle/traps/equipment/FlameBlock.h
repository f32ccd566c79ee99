#pragma once

#include "battle/traps/projectiles/Projectile.h"
#include "engine/base/Math.h"
#include "engine/base/Registration.h"

/// A burning tile. It adds a burn to the enemies on it at once, and then in each second.
class FlameBlock final : public Projectile {
public:
    /// Each burn deals `burnValue` in all.
    void Init(float burnValue, float seconds);

    void OnFrame() override;

private:
    float atkValue = 0.0f;
    float duration = 0.0f;  // seconds to go
    float timer = 0.0f;     // since the last pulse

    FIELDS(FlameBlock);
};
REGISTER_COMPONENT(FlameBlock);
