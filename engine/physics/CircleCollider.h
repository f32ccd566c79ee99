#pragma once

#include "engine/base/Registration.h"
#include "engine/physics/Collider.h"

class CircleCollider final : public Collider {
public:
    /// The radius without the object's scale.
    float Radius() const { return radius; }
    void SetRadius(float newRadius);
    /// Returns the radius in the world. The larger side of the object's scale counts.
    float WorldRadius() const;
    PhysicsShape InWorld() const override;

private:
    float radius = 0.5f;

    template <class Visitor>
    friend void Describe(Visitor& visitor, CircleCollider& collider) {
        DescribeCollider(visitor, collider);
        visitor("radius", collider.radius);
    }
};
REGISTER_COMPONENT(CircleCollider);
