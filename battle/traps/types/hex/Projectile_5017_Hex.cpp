#include "battle/traps/types/hex/Projectile_5017_Hex.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/time/FrameTime.h"

void Projectile_5017_Hex::Launch(Vec2 origin, Vec2 target) {
    seconds = 0.0f;
    GetObject().SetPosition(Lerp(origin, target, 0.5f));
    GetObject().SetRotation(AngleOf(target - origin));
    GetObject().SetLocalScale({Distance(origin, target) * scaleRatio, 0.4f});
}

void Projectile_5017_Hex::OnFrame() {
    if (sprites.empty()) return;
    seconds += Time().delta;
    GetObject().FindInChildren<SpriteRenderer>()->sprite =
        sprites[static_cast<std::size_t>(seconds * frame) % sprites.size()];
}
