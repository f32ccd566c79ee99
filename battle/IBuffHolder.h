#pragma once

#include <string_view>

#include "data/GameTypes.h"

/// Can burn, freeze, slow down and whatever else `StateType` knows.
class IBuffHolder {
public:
    virtual ~IBuffHolder() = default;
    /// Stacks with others of its type. `duration` in game seconds.
    virtual void AddSuperpoState(StateType type, float value, float duration, bool isSticky) = 0;
    /// One of a type: another one refreshes it. "AUTO" shows the type's own effect.
    virtual void AddFixedState(StateType type, float value, float duration, std::string_view effectName) = 0;
    virtual int StateCount() const = 0;
};
