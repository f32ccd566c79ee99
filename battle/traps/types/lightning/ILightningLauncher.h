#pragma once

#include "battle/IObject.h"
#include "engine/base/Math.h"

class Unit;

/// Decides whom a chain of lightning strikes next, and what the strike does; see `Projectile_Lightning`.
class ILightningLauncher : public IObject {
public:
    /// Bolts that the running chain still has.
    virtual int LaunchCount() const = 0;
    virtual void SetLaunchCount(int count) = 0;
    /// Into how many bolts the last one forks, if it does.
    virtual int ExtraLaunchCountInEnd() const { return 1; }
    virtual bool ExtraLaunchInEnd() const { return false; }
    /// The next one near `position`, but not the one with that unique id; none when there is nobody left. It
    /// counts as struck from now on.
    virtual Unit* FindAttackObject(int currentId, Vec2 position) = 0;
    /// Lets a bolt go from `origin` to the unit and strikes it. `isSingle`: it is all alone.
    virtual void OnLightningLaunch(Unit& unit, Vec2 origin, bool isSingle) = 0;
    /// The chain is over; whom it has struck is forgotten.
    virtual void EndLightning() = 0;
    /// Forgets whom it has struck.
    virtual void ClearRecord() = 0;
};
