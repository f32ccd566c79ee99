#include "battle/traps/types/hex/Projectile_5017_Hex.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/time/FrameTime.h"

void Projectile_5017_Hex::Launch(Vec2 origin, Vec2 target) {
    GetObject().SetPosition(Lerp(origin, target, 0.5f));
    GetObject().SetRotation(AngleOf(target - origin));
    GetObject().SetLocalScale({Distance(origin, target) * scaleRatio, 0.4f});
}

void Projectile_5017_Hex::OnFrame() {
    intervalTimer += Time().delta;
    if (intervalTimer < 1.0f / frame) return;
    intervalTimer = 0.0f;
    Show(++index);
}

void Projectile_5017_Hex::OnDisable() {
    constexpr std::size_t RestingPicture = 5;
    intervalTimer = 0.0f;
    Show(RestingPicture);
}

void Projectile_5017_Hex::Show(std::size_t picture) {
    SpriteRenderer* const renderer = GetObject().FindInChildren<SpriteRenderer>();
    if (renderer && !sprites.empty()) renderer->sprite = sprites[picture % sprites.size()];
}
