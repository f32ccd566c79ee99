#pragma once

#include "engine/physics/PhysicsShape.h"
#include "engine/scene/Component.h"

class PhysicsNode;

/// The shape of an object for queries and contacts: a `CircleCollider` or a `BoxCollider`. It is scaled and
/// turned with its object. Without a `Body` on the same object it stands still until it is moved by hand.
/// While it is disabled or its object inactive, nothing finds it.
///
/// Contacts are told to all components of the object, and cost nothing where none listens. At least one of
/// the two objects must have a dynamic body.
class Collider : public Component {
public:
    /// A trigger is found by queries and reports contacts, but stops nobody.
    bool IsTrigger() const { return isTrigger; }
    void SetTrigger(bool trigger);
    /// The way from the object's place to the middle of the shape, in the object's own directions and scale.
    Vec2 Offset() const { return offset; }
    void SetOffset(Vec2 newOffset);

    /// Returns the shape in the world, also while the collider is disabled.
    virtual PhysicsShape InWorld() const = 0;
    /// Returns the middle of the shape in the world.
    Vec2 Center() const;
    /// Returns the point of the shape that is nearest to `point`, which is `point` itself when it lies
    /// within.
    Vec2 NearestPoint(Vec2 point) const { return InWorld().NearestPoint(point); }

    void OnEnable() override;
    void OnDisable() override;

protected:
    /// Call this whenever the shape has changed.
    void Reshape();

    template <class Visitor>
    friend void DescribeCollider(Visitor& visitor, Collider& collider) {
        visitor("trigger", collider.isTrigger);
        visitor("offset", collider.offset);
    }

private:
    friend class PhysicsWorld;
    bool isTrigger = false;
    Vec2 offset;
    PhysicsNode* node = nullptr;  // null while it is disabled or its object inactive
};
