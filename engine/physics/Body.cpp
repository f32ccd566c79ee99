/*
 * Ties a body to the physics node of its object while it is enabled, and applies impulses.
 */
#include "engine/physics/Body.h"

#include "engine/physics/PhysicsWorld.h"

void Body::AddImpulse(Vec2 impulse) {
    if (type == BodyType::Dynamic) velocity += impulse / mass;
}

void Body::OnEnable() {
    node = &ThePhysicsWorld().NodeOf(GetObject());
    node->SetBody(this);
}

void Body::OnDisable() {
    node->SetBody(nullptr);
    node = nullptr;
    // Force that no step has used must not push the body when it is enabled again.
    force = {};
}
