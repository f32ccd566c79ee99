#pragma once

#include "battle/traps/TrapState.h"

/// A trap that may strike several times in a row before it cools down; its equipment says how often.
class IIgnoreCoolDownTrap {
public:
    int IgnoreCount() const { return ignoreCount; }
    int CurIgnore() const { return curIgnoreCount; }
    void SetIgnoreCount(int further) { ignoreCount = curIgnoreCount = further; }

protected:
    ~IIgnoreCoolDownTrap() = default;

    /// Returns the state that follows an attack. Must be called after each one.
    TrapState StateAfterAttack() {
        if (curIgnoreCount > 0) return --curIgnoreCount, TrapState::Attack;
        curIgnoreCount = ignoreCount;
        return TrapState::CoolDown;
    }

private:
    int ignoreCount = 0;     // further attacks before each cool-down
    int curIgnoreCount = 0;  // further attacks still to come
};
