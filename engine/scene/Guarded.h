#pragma once

#include <exception>
#include <string>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Component.h"

inline std::string NameForLog(const Component& component) {
    return TypeName(typeid(component));
}
inline std::string NameForLog(std::string_view name) {
    return std::string(name);
}

/// Calls a component, or any other function that the game has given to the engine. An exception ends this
/// call alone and goes to the log, because a fault in one feature must not end the game. Returns false then.
template <class Who, class Call>
bool CallGuarded(const Who& who, Call call) {
    try {
        call();
        return true;
    } catch (const std::exception& problem) {
        LogError(NameForLog(who) + ": " + problem.what());
        return false;
    }
}
