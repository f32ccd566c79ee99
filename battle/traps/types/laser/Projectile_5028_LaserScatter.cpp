/*
 * Keeps lists of rays and flares and draws them until Clear empties both. A ray brings a flare at
 * its far end, so callers add one only where a beam begins or passes through something.
 */
#include "battle/traps/types/laser/Projectile_5028_LaserScatter.h"

#include "engine/time/FrameTime.h"

void Projectile_5028_LaserScatter::Clear() {
    rays.clear();
    flares.clear();
}

void Projectile_5028_LaserScatter::AddRay(Vec2 from, Vec2 to, float width) {
    rays.push_back({from, to, width});
    AddFlare(to);
}

void Projectile_5028_LaserScatter::AddFlare(Vec2 place) {
    flares.push_back(place);
}

/// Draws everything throbbing, as a coloured body with a white core.
void Projectile_5028_LaserScatter::Draw(DrawList& list) {
    // Kept below 60 so that the float stays fine enough; in 60 seconds both spins below make whole
    // turns, 40 and 30, so they don't jump.
    const float now = static_cast<float>(std::fmod(Time().now, 60.0));
    const float throb = 1.0f + 0.12f * std::sin(now * 40.0f);
    for (const Ray& ray : rays) {
        DrawRay(list, ray, throb, colors.ray);
        DrawRay(list, ray, 0.3f * throb, {});
    }
    for (const Vec2 place : flares) {
        DrawFlare(list, place, throb, now * 240.0f, colors.ray);
        // Divided by the throb, the inner flare shrinks while the outer one grows.
        DrawFlare(list, place, 0.6f / throb, now * -180.0f, colors.flare);
    }
}

void Projectile_5028_LaserScatter::DrawRay(DrawList& list, const Ray& ray, float width, Color color) const {
    const Vec2 way = ray.to - ray.from, along = way.Normalized();
    // A ray of width 0.5 at a rayWidth of 0.4 is 0.2 across before throbbing.
    const float across = rayWidth * ray.width * width;
    list.AddStretched(raySprite, {{along.y, -along.x}, along, ray.from},
                      {-0.5f * across, 0.0f, across, way.Length()}, {color});
}

void Projectile_5028_LaserScatter::DrawFlare(DrawList& list, Vec2 place, float size, float degrees,
                                             Color color) const {
    const float side = flareSize * size;
    list.AddStretched(flareSprite, Affine::From(place, degrees, {side, side}), {-0.5f, -0.5f, 1.0f, 1.0f},
                      {color});
}
