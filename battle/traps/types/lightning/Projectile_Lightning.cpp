/*
 * Shows one link of a lightning chain and then hands control back to the launcher. Launching takes
 * one bolt off the launcher's count and strikes at once; the frames that follow only play
 * pictures, until the jump picture makes the launcher choose and strike the next unit. That strike
 * normally sends a bolt of its own, while this one plays on and recycles itself.
 */
#include "battle/traps/types/lightning/Projectile_Lightning.h"

#include <algorithm>

#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/units/UnitStateSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/FrameTime.h"

void Projectile_Lightning::OnCreate() {
    spriteRenderer = GetObject().FindInChildren<SpriteRenderer>();
}

void Projectile_Lightning::Send(ILightningLauncher& source, Vec2 from, Unit& target,
                                const StrikeCall& callBack, bool isSingle) {
    auto* bolt =
        ProjectileManager::Instance().Get<Projectile_Lightning>(ProjectileDefine::PROJECTILE_LIGHTNING);
    if (bolt) bolt->Launch(source, from, target, callBack, isSingle);
}

void Projectile_Lightning::Launch(ILightningLauncher& source, Vec2 from, Unit& target,
                                  const StrikeCall& callBack, bool isSingle) {
    sourceLauncher = &source;
    sourceLife = source.DependenceObject();
    // Counted before the strike, so a chain of 3 leaves 2, 1 and then 0 for its bolts to read.
    source.SetLaunchCount(source.LaunchCount() - 1);
    origin = from;
    targetUnit = target;
    targetID = target.uniqueId;
    seconds = 0.0f;
    shown = 0;
    spriteRenderer->sprite = sprites.front();
    Stretch();
    if (callBack) callBack(target, isSingle);
}

void Projectile_Lightning::Recycle() {
    sourceLauncher = nullptr;
    sourceLife = nullptr;
    targetUnit = nullptr;
    Projectile::Recycle();
}

void Projectile_Lightning::OnFrame() {
    seconds += Time().delta;
    Stretch();
    // Catches up after a long frame without skipping the jump picture: at 12 pictures a second,
    // 0.25 seconds make three steps.
    while (shown < static_cast<int>(seconds * frame)) {
        const std::size_t picture = static_cast<std::size_t>(++shown) % sprites.size();
        if (picture == 0 && !isLoop) return Recycle();
        spriteRenderer->sprite = sprites[picture];
        if (picture == static_cast<std::size_t>(jumpFrame)) FindNext();
    }
}

void Projectile_Lightning::FollowMap(const ShiftAt& shiftAt) {
    origin += shiftAt(origin);
    // Shifted as well, since a target that is gone no longer refreshes it.
    realLaunchPos += shiftAt(realLaunchPos);
}

/// Stretches the picture from the bolt's origin to the target, or to where that was last.
void Projectile_Lightning::Stretch() {
    if (!targetUnit) return;
    const Vec2 end = targetUnit->stateSystem->Position(), way = end - origin;
    realLaunchPos = targetUnit->RealPosition();
    Object& object = GetObject();
    object.SetPosition(origin + way * 0.5f);
    object.SetRotation(AngleOf(way));
    const Sprite* const picture = sprites.front();
    const float pictureLength = picture ? picture->size.x * WorldPerPixel : 1.0f;
    const float stretched = way.Length() / pictureLength;
    // A way twice as long as the picture gives a scale of 2 by 1, a quarter of it 0.25 by 0.5.
    object.SetLocalScale({stretched, std::clamp(stretched, 0.5f, 1.0f)});
}

void Projectile_Lightning::FindNext() {
    if (!sourceLife) return;
    const int left = sourceLauncher->LaunchCount();
    if (left < 1) return sourceLauncher->EndLightning();
    // Only the last bolt forks. Three forks take the count from 1 to -2, so each of them finds
    // less than 1 and ends the chain.
    const int bolts =
        left == 1 && sourceLauncher->ExtraLaunchInEnd() ? sourceLauncher->ExtraLaunchCountInEnd() : 1;
    for (int i = 0; i < bolts; ++i) {
        Unit* const next = sourceLauncher->FindAttackObject(targetID, realLaunchPos);
        if (!next) return sourceLauncher->EndLightning();
        sourceLauncher->OnLightningLaunch(*next, realLaunchPos, false);
        if (!sourceLife) return;  // the strike has ended the battle
    }
}
