#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Object.h"

/// Shortcuts for what takes `Object` more than one call.
namespace TransformExt {

// ---- Its place in the world

void setX(Object& object, float x);
void setY(Object& object, float y);
void translateXY(Object& object, float x, float y);
void translateX(Object& object, float x);
void translateY(Object& object, float y);
void rotateZ(Object& object, float degrees);
/// At the world's origin and upright there, at its own size.
void resetGlobal(Object& object);

// ---- Its place in its parent

void setLocalX(Object& object, float x);
void setLocalY(Object& object, float y);
void translateLocal(Object& object, Vec2 way);
void translateLocalX(Object& object, float x);
void translateLocalY(Object& object, float y);
/// At its parent's origin, unturned and at its own size.
void resetLocal(Object& object);
/// The same below `parent`, if there is one, and at `position`.
void ResetParent(Object& object, Object* parent, Vec2 position = {});

// ---- Its tree

/// Itself and all that is active below it, depth first.
std::vector<Object*> getChilds(Object& object);
/// The last one first. Unless `destroyImmediate`, they go at the end of the frame.
void DestroyAllChildren(Object& parent, bool destroyImmediate,
                        const std::function<void()>& beforeDestroyFunc = {});

/// The names from the top down to it: "UIManager/300/ShopView".
std::string Hierarchy(const Object& object);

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
