#pragma once

#include "engine/scene/Object.h"

/// Calls `call(T&)` for everything that `FindAllInChildren` finds, without making a list. `call` must not
/// change the tree.
template <class T, class Call>
void ForEachInChildren(const Object& object, const Call& call) {
    for (const auto& component : object.Components()) {
        if (T* found = dynamic_cast<T*>(component.get())) call(*found);
    }
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        ForEachInChildren<T>(object.Child(i), call);
}
