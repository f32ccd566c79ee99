#pragma once

#include <functional>

#include "battle/map/MapFollower.h"
#include "battle/traps/projectiles/Projectile.h"
#include "battle/traps/types/lightning/ILightningLauncher.h"
#include "battle/units/Unit.h"
#include "engine/base/Registration.h"
#include "engine/draw/Sprite.h"

class SpriteRenderer;

/// A bolt of lightning between two points. It flickers, follows the unit that it has struck, and after a
/// moment lets its launcher send the next bolt from there.
class Projectile_Lightning final : public Projectile, public MapFollower {
public:
    /// Called with the unit that is struck, and whether it is all alone.
    using StrikeCall = std::function<void(Unit&, bool)>;

    /// Takes a bolt from the pool and launches it.
    static void Send(ILightningLauncher& source, Vec2 from, Unit& target, const StrikeCall& callBack,
                     bool isSingle);
    /// Launches the bolt; its strike lands at once.
    void Launch(ILightningLauncher& source, Vec2 from, Unit& target, const StrikeCall& callBack,
                bool isSingle);
    void Recycle() override;

    RecycledVector<const Sprite*> sprites;  // its pictures, one after another
    float frame = 12.0f;                    // pictures a game second
    int jumpFrame = 2;                      // the picture with which it leaps on
    bool isLoop = false;                    // its pictures begin again instead of ending it

    void OnCreate() override;
    void OnFrame() override;
    void FollowMap(const ShiftAt& shiftAt) override;

private:
    void Stretch();
    void FindNext();

    ILightningLauncher* sourceLauncher = nullptr;  // valid as long as `sourceLife`
    Ref<Component> sourceLife;
    Ref<Unit> targetUnit;
    int targetID = 0;
    Vec2 origin;
    Vec2 realLaunchPos;  // where the next bolt begins
    float seconds = 0.0f;
    int shown = 0;
    SpriteRenderer* spriteRenderer = nullptr;

    FIELDS(Projectile_Lightning, sprites, frame, jumpFrame, isLoop);
};
REGISTER_COMPONENT(Projectile_Lightning);
