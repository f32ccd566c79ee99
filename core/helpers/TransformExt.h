#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Object.h"

/// Questions about an object's tree that `Object` doesn't answer itself.
namespace TransformExt {

/// The names from the top down to it: "UIManager/300/ShopView".
inline std::string Hierarchy(const Object& object) {
    return object.Parent() ? Hierarchy(*object.Parent()) + "/" + object.name : object.name;
}

/// The first one, at or below `root`, on an object of that name.
template <class T>
T* FindComponent(const Object& root, std::string_view name, bool includeInactive) {
    for (T* found : root.FindAllInChildren<T>()) {
        const Object& object = found->GetObject();
        if (object.name == name && (includeInactive || object.IsActive())) return found;
    }
    return nullptr;
}

/// None after an error in the log.
template <class T>
T* FindChildComponent(const Object& root, std::string_view path) {
    const Object* node = root.FindChild(path);
    T* found = node ? node->Find<T>() : nullptr;
    if (!found)
        LogError("error ,FindChild of type:" + TypeName(typeid(T)) + " failed, path:" + std::string(path));
    return found;
}

/// Of the direct children only.
template <class T>
std::vector<T*> FindAllComponentInChildren(const Object& parent) {
    std::vector<T*> found;
    for (std::size_t i = 0; i < parent.ChildCount(); ++i) {
        if (T* one = parent.Child(i).Find<T>()) found.push_back(one);
    }
    return found;
}

}  // namespace TransformExt
