/*
 * Starts a chain of lightning and keeps its state: the strikes left, the units struck and whether
 * it is idle. `Projectile_Lightning` carries the strikes.
 */
#include "battle/traps/equipment/LightningLauncher.h"

void LightningLauncher::Launch(Vec2 attackOrigin, Unit& first, int strikes, bool mayReturn) {
    ClearRecord();
    // A replacement is recorded by the search itself.
    Unit* const unit = first.IsDie() ? FindAttackObject(first.uniqueId, attackOrigin) : &first;
    // Without a target the launcher stays idle, as `isIdle` changes below.
    if (!unit) return;
    if (!mayReturn) hitUnit.Add(*unit);
    isIdle = false;
    launchCount = strikes;
    OnLightningLaunch(*unit, attackOrigin, false);
}

Unit* LightningLauncher::FindAttackObject(int currentId, Vec2 position) {
    constexpr Vec2 ThreeTiles{3.6f, 3.6f};
    return hitUnit.FindNext(position, ThreeTiles, TrapUsableRange::All, currentId).unit;
}

void LightningLauncher::OnLightningLaunch(Unit& unit, Vec2 origin, bool isSingle) {
    Projectile_Lightning::Send(*this, origin, unit, OnHitUnit, isSingle);
}

void LightningLauncher::EndLightning() {
    launchCount = 0;
    isIdle = true;
}
