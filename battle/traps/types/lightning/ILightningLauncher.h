#pragma once

#include "battle/IObject.h"
#include "engine/base/Math.h"

class Unit;

/// Decides which unit a chain of lightning strikes next, and what the strike does; see
/// `Projectile_Lightning`.
class ILightningLauncher : public IObject {
public:
    /// Returns how many bolts the running chain still has.
    virtual int LaunchCount() const = 0;
    virtual void SetLaunchCount(int count) = 0;
    /// Returns into how many bolts the last one forks, when `ExtraLaunchInEnd` is true.
    virtual int ExtraLaunchCountInEnd() const { return 1; }
    virtual bool ExtraLaunchInEnd() const { return false; }
    /// Returns the next unit near `position`, but not the one with that unique id; null when none is left. It
    /// counts as struck from now on.
    virtual Unit* FindAttackObject(int currentId, Vec2 position) = 0;
    /// Lets a bolt go from `origin` to the unit and strikes it. `isSingle`: the unit is all alone.
    virtual void OnLightningLaunch(Unit& unit, Vec2 origin, bool isSingle) = 0;
    /// Called when the chain is over; forgets the units that it has struck.
    virtual void EndLightning() = 0;
    /// Forgets the units that the chain has struck.
    virtual void ClearRecord() = 0;
};
