#pragma once

#include <exception>

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Component.h"

/// Calls back a component. What it throws ends this call alone and goes to the log: a fault in one feature
/// must not end the game.
template <class Call>
void CallGuarded(const Component& component, Call call) {
    try {
        call();
    } catch (const std::exception& problem) {
        LogError(TypeName(typeid(component)) + ": " + problem.what());
    }
}
