#pragma once

#include <vector>

#include "battle/traps/projectiles/Projectile.h"
#include "battle/traps/types/lightning/ILightningLauncher.h"
#include "battle/units/Unit.h"
#include "engine/base/Registration.h"
#include "engine/draw/Sprite.h"

class SpriteRenderer;

/// A bolt of lightning between two points. It flickers, follows the one whom it has struck, and after a
/// moment lets its launcher send the next one from there.
class Projectile_Lightning final : public Projectile {
public:
    /// The launcher strikes the target itself, in the same moment.
    void Launch(ILightningLauncher& source, Vec2 from, Unit& target);
    void Recycle() override;

    std::vector<const Sprite*> sprites;  // its pictures, one after another
    float frame = 12.0f;                 // of them a game second
    int jumpFrame = 2;                   // with this one it leaps on

    void OnCreate() override;
    void OnFrame() override;

private:
    void Stretch();
    void FindNext();

    ILightningLauncher* sourceLauncher = nullptr;  // there as long as `sourceLife`
    Ref<Component> sourceLife;
    Ref<Unit> targetUnit;
    int targetID = 0;
    Vec2 origin;
    Vec2 realLaunchPos;  // where the next one begins
    float seconds = 0.0f;
    int shown = 0;
    SpriteRenderer* spriteRenderer = nullptr;

    FIELDS(Projectile_Lightning, sprites, frame, jumpFrame);
};
REGISTER_COMPONENT(Projectile_Lightning);
