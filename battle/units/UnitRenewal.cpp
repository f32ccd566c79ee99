#include "battle/units/UnitRenewal.h"

#include <algorithm>

#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "engine/physics/CircleCollider.h"

namespace {

void RestoreNodes(Object& object, const Object& prototype) {
    object.SetLocalPosition(prototype.LocalPosition());
    object.SetLocalRotation(prototype.LocalRotation());
    object.SetLocalScale(prototype.LocalScale());
    for (std::size_t i = 0; i < std::min(object.ChildCount(), prototype.ChildCount()); ++i) {
        object.Child(i).SetActive(prototype.Child(i).IsActiveSelf());
        RestoreNodes(object.Child(i), prototype.Child(i));
    }
}

/// Restores the collider, which a small boss has shrunk.
void RestoreBody(CircleCollider& body, const CircleCollider& original) {
    if (body.Radius() == original.Radius()) return;
    body.SetRadius(original.Radius());
    body.SetOffset(original.Offset());
}

/// Replaces a component by a new one with the template's fields. The old one can be read until the end of the
/// frame.
template <class T>
T& MakeAnew(T& old, const Object& prototype) {
    T& original = *prototype.FindInChildren<T>();
    const ComponentType& type = *TypeOf(original);
    Object& object = old.GetObject();
    object.Remove(old);
    Component& fresh = type.add(object);
    FieldList from, to;
    type.visit(from, original);
    type.visit(to, fresh);
    for (std::size_t i = 0; i < from.fields.size(); ++i)
        from.fields[i].type->copy(to.fields[i].field, from.fields[i].field, FieldContext{});
    return static_cast<T&>(fresh);
}

}  // namespace

void RenewUnit(Object& sleeper, const Object& prototype) {
    RestoreNodes(sleeper, prototype);
    RestoreBody(sleeper.Get<CircleCollider>(), prototype.Get<CircleCollider>());
    Unit& before = sleeper.Get<Unit>();
    MakeAnew(*before.stateSystem, prototype);
    MakeAnew(*before.pathFinder, prototype);
    MakeAnew(before, prototype).Inherit(before);
}
