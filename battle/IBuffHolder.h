#pragma once

#include <string_view>

#include "data/GameTypes.h"

/// Something that can burn, freeze, slow down or get any other state of `StateType`.
class IBuffHolder {
public:
    virtual ~IBuffHolder() = default;
    /// Adds a state that stacks with others of its type. `duration` is in game seconds.
    virtual void AddSuperpoState(StateType type, float value, float duration, bool isSticky) = 0;
    /// Adds a state that exists only once of each type: adding it again refreshes it. The `effectName` "AUTO"
    /// shows the type's own effect.
    virtual void AddFixedState(StateType type, float value, float duration, std::string_view effectName) = 0;
    virtual int StateCount() const = 0;
};
