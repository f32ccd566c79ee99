/*
 * A collider in the form of a box, which is scaled and turned with its object.
 */
#pragma once

#include "engine/base/Registration.h"
#include "engine/physics/Collider.h"

class BoxCollider final : public Collider {
public:
    /// The size without the object's scale.
    Vec2 Size() const { return size; }
    // Also tells the physics node, if the collider has one.
    void SetSize(Vec2 newSize);
    PhysicsShape InWorld() const override;

private:
    Vec2 size{1.0f, 1.0f};

    template <class Visitor>
    friend void Describe(Visitor& visitor, BoxCollider& collider) {
        DescribeCollider(visitor, collider);
        visitor("size", collider.size);
    }
};
REGISTER_COMPONENT(BoxCollider);
