#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Object.h"

/// Shortcuts for what would take several calls of `Object`.
namespace TransformExt {

// ---- Place in the world

void setX(Object& object, float x);
void setY(Object& object, float y);
void translateXY(Object& object, float x, float y);
void translateX(Object& object, float x);
void translateY(Object& object, float y);
void rotateZ(Object& object, float degrees);
/// Moves the object to the world's origin, upright and unscaled.
void resetGlobal(Object& object);

// ---- Place in the parent

void setLocalX(Object& object, float x);
void setLocalY(Object& object, float y);
void translateLocal(Object& object, Vec2 way);
void translateLocalX(Object& object, float x);
void translateLocalY(Object& object, float y);
/// Moves the object to its parent's origin, unturned and unscaled.
void resetLocal(Object& object);
/// Does the same below `parent`, unless that is null, and then moves the object to `position`.
void ResetParent(Object& object, Object* parent, Vec2 position = {});

// ---- The tree

/// Returns the object and everything active below it, depth first.
std::vector<Object*> getChilds(Object& object);
/// Destroys the children, the last one first: at once with `destroyImmediate`, otherwise at the end of the
/// frame.
void DestroyAllChildren(Object& parent, bool destroyImmediate,
                        const std::function<void()>& beforeDestroyFunc = {});

/// Returns the names from the root down to the object: "UIManager/300/ShopView".
std::string Hierarchy(const Object& object);

/// Returns the first component on an object of that name, at or below `root`; null when there is none.
template <class T>
T* FindComponent(const Object& root, std::string_view name, bool includeInactive) {
    for (T* found : root.FindAllInChildren<T>()) {
        const Object& object = found->GetObject();
        if (object.name == name && (includeInactive || object.IsActive())) return found;
    }
    return nullptr;
}

/// Returns null, with an error in the log, when there is no such node or component.
template <class T>
T* FindChildComponent(const Object& root, std::string_view path) {
    const Object* node = root.FindChild(path);
    T* found = node ? node->Find<T>() : nullptr;
    if (!found)
        LogError("error ,FindChild of type:" + TypeName(typeid(T)) + " failed, path:" + std::string(path));
    return found;
}

/// Searches only the direct children.
template <class T>
std::vector<T*> FindAllComponentInChildren(const Object& parent) {
    std::vector<T*> found;
    for (std::size_t i = 0; i < parent.ChildCount(); ++i) {
        if (T* one = parent.Child(i).Find<T>()) found.push_back(one);
    }
    return found;
}

}  // namespace TransformExt
