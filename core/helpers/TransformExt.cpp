#include "core/helpers/TransformExt.h"

void TransformExt::setX(Object& object, float x) {
    object.SetPosition({x, object.Position().y});
}
void TransformExt::setY(Object& object, float y) {
    object.SetPosition({object.Position().x, y});
}
void TransformExt::translateXY(Object& object, float x, float y) {
    object.SetPosition(object.Position() + Vec2{x, y});
}
void TransformExt::translateX(Object& object, float x) {
    translateXY(object, x, 0.0f);
}
void TransformExt::translateY(Object& object, float y) {
    translateXY(object, 0.0f, y);
}
void TransformExt::rotateZ(Object& object, float degrees) {
    object.SetLocalRotation(object.LocalRotation() + degrees);
}

void TransformExt::resetGlobal(Object& object) {
    object.SetPosition({});
    object.SetRotation(0.0f);
    object.SetLocalScale({1.0f, 1.0f});
}

void TransformExt::setLocalX(Object& object, float x) {
    object.SetLocalPosition({x, object.LocalPosition().y});
}
void TransformExt::setLocalY(Object& object, float y) {
    object.SetLocalPosition({object.LocalPosition().x, y});
}
void TransformExt::translateLocal(Object& object, Vec2 way) {
    object.SetLocalPosition(object.LocalPosition() + way);
}
void TransformExt::translateLocalX(Object& object, float x) {
    translateLocal(object, {x, 0.0f});
}
void TransformExt::translateLocalY(Object& object, float y) {
    translateLocal(object, {0.0f, y});
}

void TransformExt::resetLocal(Object& object) {
    ResetParent(object, nullptr);
}

void TransformExt::ResetParent(Object& object, Object* parent, Vec2 position) {
    if (parent) object.SetParent(parent, KeepPlace::Local);
    object.SetLocalPosition(position);
    object.SetLocalRotation(0.0f);
    object.SetLocalScale({1.0f, 1.0f});
}

std::vector<Object*> TransformExt::getChilds(Object& object) {
    std::vector<Object*> found{&object};
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        if (!object.Child(i).IsActiveSelf()) continue;
        const std::vector<Object*> below = getChilds(object.Child(i));
        found.insert(found.end(), below.begin(), below.end());
    }
    return found;
}

void TransformExt::DestroyAllChildren(Object& parent, bool destroyImmediate,
                                      const std::function<void()>& beforeDestroyFunc) {
    for (std::size_t i = parent.ChildCount(); i-- > 0;) {
        if (beforeDestroyFunc) beforeDestroyFunc();
        destroyImmediate ? parent.Child(i).DestroyNow() : parent.Child(i).Destroy();
    }
}

std::string TransformExt::Hierarchy(const Object& object) {
    return object.Parent() ? Hierarchy(*object.Parent()) + "/" + object.name : object.name;
}
