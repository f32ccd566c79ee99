#pragma once

#include "engine/base/EnumNames.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

class PhysicsNode;

enum class BodyType {
    Dynamic,    // moved by velocity, forces and collisions
    Kinematic,  // moved by its velocity alone
    Static      // stands where it is put
};
ENUM_NAMES(BodyType, Dynamic, Kinematic, Static);

/// Lets the physics move an object together with the object's own colliders. The game is seen from above, so
/// there is no gravity. The fields may be set at any time and take effect with the next fixed step. To place
/// the body, place its object.
class Body final : public Component {
public:
    BodyType type = BodyType::Dynamic;
    float mass = 1.0f;
    /// The share of its velocity that the body loses in a second, for small values.
    float drag = 0.0f;
    bool fixedRotation = true;
    /// For things that fly by their velocity alone: the object then moves in every frame, up to one fixed
    /// step behind, instead of in 50 jerks a second. Leave it off for an object that the game also places by
    /// hand in every frame.
    bool isSmooth = false;
    /// In world units a game second.
    Vec2 velocity;
    /// In degrees a game second, anticlockwise.
    float turnSpeed = 0.0f;

    /// Pushes during the next fixed step: the velocity changes by force / mass x step length.
    void AddForce(Vec2 newForce) { force += newForce; }
    /// Changes the velocity at once, by impulse / mass.
    void AddImpulse(Vec2 impulse);

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class PhysicsNode;
    friend class PhysicsWorld;
    Vec2 force;
    PhysicsNode* node = nullptr;
};

template <class Visitor>
void Describe(Visitor& visitor, Body& body) {
    visitor("type", body.type);
    visitor("mass", body.mass);
    visitor("drag", body.drag);
    visitor("fixedRotation", body.fixedRotation);
    visitor("smooth", body.isSmooth);
    visitor("velocity", body.velocity);
}
REGISTER_COMPONENT(Body);
