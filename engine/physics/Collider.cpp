/*
 * Joins a collider to the physics node of its object while it is enabled, and reports changes of
 * its shape.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"

void Collider::SetTrigger(bool trigger) {
    isTrigger = trigger;
    Reshape();
}

void Collider::SetOffset(Vec2 newOffset) {
    offset = newOffset;
    Reshape();
}

Vec2 Collider::Center() const {
    return GetObject().ToWorld() * offset;
}

void Collider::OnEnable() {
    node = &ThePhysicsWorld().NodeOf(GetObject());
    node->Add(*this);
}

void Collider::OnDisable() {
    node->Remove(*this);
    node = nullptr;
}

void Collider::Reshape() {
    // Without a node there is nobody to tell; `OnEnable` hands over the collider as it is then.
    if (node) node->Reshape(*this);
}
