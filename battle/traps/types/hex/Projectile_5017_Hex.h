#pragma once

#include "battle/traps/projectiles/Projectile.h"
#include "engine/base/Math.h"
#include "engine/base/Registration.h"
#include "engine/draw/Sprite.h"

/// A flickering beam between two points, for a template of the hex to carry. It stays until it is recycled.
class Projectile_5017_Hex final : public Projectile {
public:
    void Launch(Vec2 origin, Vec2 target);

    RecycledVector<const Sprite*> sprites;
    float scaleRatio = 0.74f;
    float frame = 12.0f;  // pictures a game second

    void OnFrame() override;
    void OnDisable() override;

private:
    void Show(std::size_t picture);

    float intervalTimer = 0.0f;
    std::size_t index = 0;

    FIELDS(Projectile_5017_Hex, sprites, scaleRatio, frame);
};
REGISTER_COMPONENT(Projectile_5017_Hex);
