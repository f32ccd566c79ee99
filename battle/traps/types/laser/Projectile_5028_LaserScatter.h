#pragma once

#include "battle/traps/types/laser/Projectile_5028_SO.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"

/// Draws the light of a laser: its ray, the rays that scatter from it, and a flare wherever one begins or
/// hits. It shows what it was told since the last `Clear`.
class Projectile_5028_LaserScatter final : public Renderer {
public:
    void Clear();
    /// `width` is relative to that of the main ray.
    void AddRay(Vec2 from, Vec2 to, float width);
    void AddFlare(Vec2 place);

    Projectile_5028_SO::ColorSave colors;
    const Sprite* raySprite = nullptr;
    const Sprite* flareSprite = nullptr;
    float rayWidth = 0.4f;
    float flareSize = 0.8f;

    void Draw(DrawList& list) override;

private:
    struct Ray {
        Vec2 from;
        Vec2 to;
        float width;
    };

    void DrawRay(DrawList& list, const Ray& ray, float width, Color color) const;
    void DrawFlare(DrawList& list, Vec2 place, float size, float degrees, Color color) const;

    RecycledVector<Ray> rays;
    RecycledVector<Vec2> flares;

    DERIVED_FIELDS(Projectile_5028_LaserScatter, Renderer, raySprite, flareSprite, rayWidth, flareSize);
};
REGISTER_COMPONENT(Projectile_5028_LaserScatter);
