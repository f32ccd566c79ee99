#include "engine/physics/Collider.h"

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

void Collider::OnEnable() {}
void Collider::OnDisable() {}
void Collider::Reshape() {}
