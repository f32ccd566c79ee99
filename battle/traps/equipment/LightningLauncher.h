#pragma once

#include "battle/traps/shared/ChainTargets.h"
#include "battle/traps/types/lightning/ILightningLauncher.h"
#include "battle/traps/types/lightning/Projectile_Lightning.h"

/// Sends one chain of lightning at a time, for things that are no lightning coils themselves. The chain leaps
/// to enemies within a tile and a half, to each one once, and ends with its owner's life.
class LightningLauncher final : public ILightningLauncher {
public:
    /// `onHitUnit` says what a strike does.
    LightningLauncher(Component& owner, Projectile_Lightning::StrikeCall onHitUnit)
        : owner(owner), OnHitUnit(std::move(onHitUnit)) {}

    /// Sends a chain of that many strikes. The first hits the unit or, when that is dead, the nearest other
    /// one. `mayReturn`: a later strike may come back to it.
    void Launch(Vec2 attackOrigin, Unit& first, int strikes, bool mayReturn);
    bool IsIdle() const { return isIdle; }

    Component& DependenceObject() override { return owner; }
    int LaunchCount() const override { return launchCount; }
    void SetLaunchCount(int count) override { launchCount = count; }
    Unit* FindAttackObject(int currentId, Vec2 position) override;
    void OnLightningLaunch(Unit& unit, Vec2 origin, bool isSingle) override;
    void EndLightning() override;
    void ClearRecord() override { hitUnit.Clear(); }

private:
    Component& owner;
    Projectile_Lightning::StrikeCall OnHitUnit;
    ChainTargets hitUnit;
    int launchCount = 0;
    bool isIdle = true;
};
